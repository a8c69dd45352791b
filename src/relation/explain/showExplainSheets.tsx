/*
 * Holds the explanatory bottom sheets about relations: their kinds, their end and the nook. They
 * share one frame for title and text, and the question lists are plain data that is translated
 * when a sheet renders. Only the nook sheet gives a result: its button closes it with true, and
 * ending the relation is left to the caller.
 */
import type { ComponentChildren } from 'preact'
import { type AppText, tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { BottomSheetFrame } from '../../ui/layers/BottomSheetFrame'
import { showSheet } from '../../ui/layers/open'
import { withRelation } from '../intimacy/relationTypes'

/**
 * Limited to 80% of the container's height, so long texts do not fill the whole screen. The title
 * is translated here, so callers pass the untranslated text.
 */
const Explanation = ({ title, children }: { title: AppText; children: ComponentChildren }) => (
  <BottomSheetFrame class="max-h-[80cqh] px-20" background="#1f1628">
    <h2 class="mt-12 mb-12 text-center text-16 font-semibold">{tr(title)}</h2>
    <div class="flex flex-col gap-12 pb-24 text-14 leading-normal text-white/80">{children}</div>
  </BottomSheetFrame>
)

/** Explains the kinds of relations and their requirements. */
export const showRelationExplainSheet = () =>
  showSheet('/relation_explain_sheet', () => (
    <Explanation title="亲密关系说明">
      <p>{tr('1.亲密达到1级(亲密值=20)时，可申请成为亲密关系（亲密关系为：姐妹、哥们、知己）。')}</p>
      <p>{tr('2.亲密达到4级(亲密值=520)时，可申请成为CP关系，升级为CP关系后亲密值会升级为恩爱值。')}</p>
      <p>{tr('3.一旦建立某种亲密关系，无法更改关系类型，除非解除关系后重新建立。')}</p>
      <p>{tr('4.解除亲密关系后亲密值会消失。')}</p>
    </Explanation>
  ))

/**
 * The `%` stands for the name of the relation type. It may occur in a question, in an answer or in
 * neither, as the second pair shows.
 */
const RELEASE_ANSWERS: readonly [question: AppText, answer: AppText][] = [
  ['1、解除%关系后，关系道具还在吗？', '与这份感情一同消失了，彻底的不复存在了…'],
  ['2、解除关系需要对方同意吗？', '是的，需要对方的同意。'],
  ['3、其他', '解除%关系后，原有的亲密小窝信息还在，但两人的亲密天数需要从再次建立那天起算。'],
]

/** Explains what happens when a relation ends. */
export const showRelationReleaseHelpSheet = (typeName: string) =>
  showSheet('/relation_release_help_sheet', () => (
    <Explanation title="关系解除说明">
      {RELEASE_ANSWERS.map((texts) => {
        // Translates first and fills in the name afterwards, since the text with its `%` is what
        // `tr` looks up. Both halves of the pair go through the same steps.
        const [question, answer] = texts.map((text) => withRelation(tr(text), typeName))
        return (
          <p key={question}>
            {question}
            <br />
            {answer}
          </p>
        )
      })}
    </Explanation>
  ))

/**
 * These texts carry no type name, so they are only translated. Each question is also the key of
 * its paragraph and has to stay distinct.
 */
const NOOK_ANSWERS: readonly [question: AppText, answer: AppText][] = [
  [
    '1.亲密小窝是两人亲密关系的专属空间，只有建立亲密关系后才能进入。',
    '首先，要与TA的亲密值达到20，然后在道具商店购买对应关系道具向TA申请，申请成功后就可以拥有亲密小窝啦~',
  ],
  [
    '2. 解除亲密关系后再次建立，原来的小窝信息还会存在吗？',
    '解除关系后再次建立，小窝信息还会存在，但两人的亲密关系建立天数要从再次申请算起，祝福值等信息也会延续。',
  ],
  ['3、怎样增加祝福值？', '在小窝中送礼物就可以增加祝福值啦~（不会增加魅力值）'],
]

/** Explains what a nook is. Settles with true if the person wants to end the relation, which `canEnd` offers. */
export const showRelationNookExplainSheet = (canEnd: boolean) =>
  showSheet<boolean>('/relation_nook_explain_sheet', (sheet) => (
    <Explanation title="亲密小窝说明">
      {NOOK_ANSWERS.map(([question, answer]) => (
        <p key={question}>
          <span class="text-accent">{tr(question)}</span>
          <br />
          {tr(answer)}
        </p>
      ))}
      {canEnd && (
        <AppButton class="mx-auto mt-12 h-40 w-168 rounded-20 bg-white/12 text-white" onTap={() => sheet.close(true)}>
          {tr('解除亲密关系')}
        </AppButton>
      )}
    </Explanation>
  ))
