import {
  type CustomBlockRenderer,
  type CustomMixedRenderer,
  type CustomTagRendererRecord,
  type TNode,
  useContentWidth,
} from '@native-html/render';
import { useContext } from 'react';
import type { ViewStyle } from 'react-native';
import { oncePerDoublePress } from '@/components/ui/doublePress';
import { AppConfig } from '@/core/AppConfig';
import { isIOS } from '@/platform/os';
import { quoteColors } from '../htmlVocabulary';
import { ImgRenderer } from './ImgRenderer';
import { PressContext } from './pressContext';

/** Gives what to lay over the element's style, or null to draw nothing. */
type Adjust = (tnode: TNode, style: ViewStyle, windowWidth: number) => ViewStyle | null;

const adjusted = (adjust: Adjust): CustomBlockRenderer =>
  // biome-ignore lint/correctness/noComponentHookFactories: made once for each tag, when the module loads
  function Adjusted({ TDefaultRenderer, ...props }) {
    const changes = adjust(props.tnode, props.style as ViewStyle, useContentWidth());
    return changes && <TDefaultRenderer {...props} style={{ ...props.style, ...changes }} />;
  };

const autoHeight = ({ height }: ViewStyle): ViewStyle => (height === '100%' ? { height: 'auto' } : {});

/** Not the window's width but the parent's: a card is narrower, and would cut off the end of each line. */
const withinWindow = ({ minWidth }: ViewStyle, windowWidth: number): ViewStyle =>
  typeof minWidth === 'number' && minWidth >= windowWidth ? { minWidth: '100%' } : {};

/** A height is inherited in points, so the lines of a heading would overlap under one meant for small print. */
function raiseLowLines({ styles: { nativeTextFlow }, children }: TNode) {
  const { fontSize, lineHeight } = nativeTextFlow;
  if (fontSize && lineHeight !== undefined && lineHeight < fontSize * 1.2) nativeTextFlow.lineHeight = fontSize * 1.2;
  children.forEach(raiseLowLines);
}

const BodyRenderer = adjusted((body, style, width) => {
  raiseLowLines(body);
  return { ...autoHeight(style), ...withinWindow(style, width) };
});

function bandColor(tnode: TNode) {
  return Object.entries(quoteColors).find(([kind]) => tnode.parent?.hasClass(kind))?.[1];
}

const CitaRenderer = adjusted((tnode, style) => {
  const isBand = tnode.hasClass('campo') && tnode.hasClass('tipo');
  const backgroundColor = isBand ? bandColor(tnode) : undefined;
  return {
    ...autoHeight(style),
    // The band reaches over its box's padding and border.
    ...(isBand && { marginRight: -6 }),
    // An indented block of the full width would stick out by its indent.
    ...(backgroundColor ? { backgroundColor } : { width: style.marginLeft ? 'auto' : '100%' }),
  };
});

const TableRenderer = adjusted((_, style, width) => ({
  ...autoHeight(style),
  ...withinWindow(style, width),
  width: '100%',
}));

const onlyChild = ({ children }: TNode) => (children.length === 1 ? children[0] : undefined);

const TdTableRenderer = adjusted((tnode, style) => {
  const child = onlyChild(tnode);
  const isSpacer = child?.tagName === 'img' && child.attributes.src === AppConfig.spacerImageUrl;
  if (isSpacer || tnode.attributes.style?.includes('background-image')) return null;
  return style.height === '100%' ? { height: 'auto', minHeight: style.width ?? 0 } : {};
});

const LiRenderer = adjusted(({ children }, _, width) => ({
  ...(children[0]?.tagName === 'p' && { marginTop: isIOS ? -5 : -6, marginBottom: 14 }),
  ...(children.length > 1 && children.some(({ tagName }) => tagName === 'table') && { width: width * 0.8 }),
}));

const BrRenderer = adjusted((tnode) => (onlyChild(tnode)?.tagName === 'br' ? { width: 0 } : {}));

/** Whether a text begins, or ends, with this element. */
function isAtEnd(tnode: TNode, end: 0 | -1): boolean {
  const { parent } = tnode;
  if (!parent || tnode.tagName === 'body') return true;
  return (
    parent.children.at(end) === tnode && (parent.tagName === 'body' || parent.tagName === 'div') && isAtEnd(parent, end)
  );
}

/** A text stands in its box alike, whether it was written with paragraphs or without. */
const PRenderer = adjusted((paragraph) =>
  paragraph.parent?.tagName === 'li'
    ? { marginTop: 5, marginBottom: 0 }
    : {
        ...(isAtEnd(paragraph, 0) && { marginTop: 0 }),
        ...(isAtEnd(paragraph, -1) && { marginBottom: 0 }),
      },
);

/** The address goes on as it is written: the library's own press would rewrite it first. */
const LinkRenderer: CustomMixedRenderer = ({ TDefaultRenderer, ...props }) => {
  const open = useContext(PressContext);
  const { href } = props.tnode.attributes;
  return (
    <TDefaultRenderer {...props} onPress={open && href ? oncePerDoublePress(href, () => open(href)) : undefined} />
  );
};

export const renderers: CustomTagRendererRecord = {
  a: LinkRenderer,
  body: BodyRenderer,
  div: CitaRenderer,
  img: ImgRenderer,
  li: LiRenderer,
  p: PRenderer,
  span: BrRenderer,
  table: TableRenderer,
  td: TdTableRenderer,
};
