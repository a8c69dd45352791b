#!/usr/bin/python3
"""A window with WebKit, as large as an iPhone, for WebKitWebDriver to drive.

DATA: where it keeps what pages store; without it the window is a private one.
FIRST: a script that runs in each page before all others."""
import os
import gi

gi.require_version('Gtk', '3.0')
gi.require_version('WebKit2', '4.1')
from gi.repository import Gtk, WebKit2

data = os.environ.get('DATA')
if data:
    storage = WebKit2.WebsiteDataManager(base_data_directory=f'{data}/data', base_cache_directory=f'{data}/cache')
    context = WebKit2.WebContext(website_data_manager=storage)
else:
    context = WebKit2.WebContext.new_ephemeral()
context.set_automation_allowed(True)
context.set_preferred_languages(['zh_CN'])
settings = WebKit2.Settings(
    enable_media_stream=True,
    enable_mock_capture_devices=True,
    enable_webgl=True,
    enable_mediasource=True,
    media_playback_requires_user_gesture=True,
)
# As on an iPhone with iOS 16, as far as this engine can go back.
IS_ON = {
    'FileSystem': True,
    'StorageAPI': True,
    'StorageAPIEstimate': True,
    'AllowWebGLInWorkers': False,
    'CSSUnprefixedBackdropFilter': False,
    'Notifications': False,
}
features = WebKit2.Settings.get_all_features()
for feature in (features.get(at) for at in range(features.get_length())):
    if feature.get_identifier() in IS_ON:
        settings.set_feature_enabled(feature, IS_ON[feature.get_identifier()])


def allow(view, request):
    request.allow()
    return True


def open_view(session, *_):
    view = WebKit2.WebView(web_context=context, settings=settings, is_controlled_by_automation=True)
    frames, start = WebKit2.UserContentInjectedFrames.ALL_FRAMES, WebKit2.UserScriptInjectionTime.START
    view.get_user_content_manager().add_script(WebKit2.UserScript.new(os.environ['FIRST'], frames, start, None, None))
    view.connect('permission-request', allow)
    window = Gtk.Window()
    window.set_default_size(375, 812)
    window.set_decorated(False)
    window.add(view)
    window.show_all()
    view.grab_focus()
    return view


def begin(context, session):
    about = WebKit2.ApplicationInfo()
    about.set_name('MiniBrowser')
    session.set_application_info(about)
    session.connect('create-web-view', open_view)


context.connect('automation-started', begin)
Gtk.main()
