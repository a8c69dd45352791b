/*
 * Puts the sections of the developer page under one another. One DevToolsController is made for
 * the screen and handed to the sections, so what is typed or chosen lives there and not in them.
 * The events section takes no controller, since it reads a list kept for the whole app.
 */
import { SettingsRow } from '../../account/settings/SettingsRow'
import type { Layer } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { Page } from '../../ui/Page'
import { DevToolsController } from './DevToolsController'
import { EnvironmentSection } from './EnvironmentSection'
import { EventsSection } from './EventsSection'
import { JumpSection } from './JumpSection'
import { MediaToolsSection } from './MediaToolsSection'
import { ProxySection } from './ProxySection'
import { UserSection } from './UserSection'

/**
 * The layer is not needed here. The media section receives only `tools.media`, the part of the
 * controller that concerns it.
 */
export default screen(
  (_: Layer) => new DevToolsController(),
  (tools) => (
    <Page title={tr('开发设置')}>
      <div class="flex flex-col gap-24 px-16 pt-8 pb-32">
        <UserSection tools={tools} />
        <EnvironmentSection tools={tools} />
        <div class="rounded-16 bg-white/5 px-16">
          <SettingsRow label={tr('磁盘缓存数据管理')} hasArrow onTap={() => navigateTo('/storageManager')} />
        </div>
        <JumpSection tools={tools} />
        <ProxySection tools={tools} />
        <MediaToolsSection media={tools.media} />
        <EventsSection />
      </div>
    </Page>
  ),
)
