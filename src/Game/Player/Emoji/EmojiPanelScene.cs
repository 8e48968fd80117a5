using static Harbinet.Engine.TextAlignment;
using static Harbinet.Players.ProfilePages;

namespace Harbinet.Emoji;

[Scene(SceneName)]
sealed class EmojiPanelScene : PanelScene<EmojiPanelController>
{
    public const string SceneName = "EmojiPanel";

    const float PlateHeight = 820;
    const float SlotsHeight = 400;

    protected override void SetUp(EmojiPanelController panel) => panel.sceneBundles = [BundleGroup.Emoji];

    protected override Element Content(EmojiPanelController panel) => TitledScreen(
        "profile_tab_emoji",
        DarkPlate(
            Stage(panel).Fill(32, SlotsHeight + 120, 32, 32),
            WhiteText("emoji_chosen".GetLocalization(), 36, align: CapitalLeft).Bottom(60, SlotsHeight + 46, 40),
            EmojiGrid.Slots(panel.chosenEmojiList).Bottom(SlotsHeight, 32, 36))
            .Either(it => it.Top(PlateHeight), it => it.Part(Axis.Horizontal, 0, 2, 32)),
        Area(Collection(panel)).Either(it => it.Fill(top: PlateHeight + 32), it => it.Part(Axis.Horizontal, 1, 2, 32)))
        .Blocking().With<ResetEmojiPanel>(ground => ground.panel = panel);

    static Element Stage(EmojiPanelController panel) => Area(
        Picture("ui/plate-dark").Inset(3).With<Mask>().Containing(Picture("ui/stage-teal").Fill()),
        Picture("ui/picture-frame").Fill(),
        Advice(Picture("icons/sachet-emoji"), "emoji_take_along", "emoji_suggestion").Do(built => panel.suggestion = built),
        Driven<EmojiMidPanel>(preview => Advice(
                EmojiUI.Build(ground: null).Out<EmojiUI>(cell => (panel.emojiMidPanel = preview).largeCell = cell),
                "emoji_replace_title", "emoji_replace"))
            .Blocking().Hidden());

    static Element Advice(Element picture, string titleKey, string textKey) => Area(
        picture.Size(220, 220).At(new Vector2(0, 0.5f), 170),
        Area(
            WhiteText(titleKey.GetLocalization(), 42, align: CapitalLeft).Top(60),
            Text(textKey.GetLocalization(), 30, Theme.Mist, FontWeight.SemiBold, CapitalLeft, wrap: true).Fill(top: 64))
            .Fill(330, 0, 32).Height(160));

    static Element Collection(EmojiPanelController panel) => PaperPanel(
            Page(
                Title("emoji_collection"),
                Count().Out<TextLabel>(label => panel.emojiCountText = label),
                Area(
                    ScrollView(Axis.Vertical, 0, Grid(EmojiGrid.Columns, tallest: 200).Do(built => panel.allEmojiPanel = built.Transform))
                        .Out<ScrollRect>(scroll => panel.scroll = scroll),
                    Text("emoji_all_chosen".GetLocalization(), 32, Theme.Muted, wrap: true).Hidden()
                        .Do(built => panel.smallCatalogueText = built)))
                .Fill(Theme.PanelPadding, 44, Theme.PanelPadding, 30),
            UseEmojiPopup.Build().Out<UseEmojiPopup>(popup => panel.useEmojiPopup = popup),
            EmojiOffer.Build(() => panel.scroll, panel.ResetPanel).Out<EmojiOffer>(offer => panel.offer = offer),
            Picture("ui/panel", Theme.Night.WithAlpha(0)).Fill().Out<Image>(shade => panel.shade = shade))
        .With<CanvasGroup>().Do(built => panel.otherEmojiArea = built.GetComponent<CanvasGroup>()!);
}
