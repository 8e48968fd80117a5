using Harbinet.Players;
using static Harbinet.Engine.TextAlignment;
using static Harbinet.Players.PlayerParts;
using static Harbinet.Players.ProfilePages;

namespace Harbinet.Social;

[Scene(SceneName)]
sealed class FriendChatScene : PanelScene<FriendChatSceneController>
{
    public const string SceneName = "FriendChatPanel";

    const float EmojiWidth = 504, EmojiHeight = 790, HeaderHeight = 128, FootHeight = 96;

    protected override Element Content(FriendChatSceneController chat) => TitledScreen(
        "chat_title",
        Driven<FriendChatKeyboardController>(keyboard =>
        {
            keyboard.friendChatSceneController = chat;
            return Area(
                PaperPanel(
                    Header(chat).Top(HeaderHeight, 14, 14),
                    Area(
                        ChatRecyclerScroller.Build().Out<ChatRecyclerScroller>(list => chat.chatScroller = list).With<CanvasGroup>()
                            .Out<CanvasGroup>(group => chat.scrollCanvasGroup = group),
                        Empty().Hidden().Do(built => chat.emptyNotice = built)
                    ).Fill(30, FootHeight + 40, 24, HeaderHeight + 26),
                    Foot(keyboard).Bottom(FootHeight, 24, 28)).Either(static it => it, static it => it.Fill(right: EmojiWidth + 32)),
                Area().Pressable(keyboard.OnCloseButtonClicked).AsGround().Named("close emoji")
                    .ClosedByEscape(() => keyboard.HasOpenEmoji, keyboard.OnCloseButtonClicked)
                    .Do(built => keyboard.closeEmojiKeyboardButton = built),
                Area(ChatEmojiKeyBoardController.Build(keyboard).Named("emoji panel").Hidden()
                        .Do(built => keyboard.emojiContainer = built.RectTransform!))
                    .Shaped((_, isWide) => PlaceEmoji(keyboard, isWide)));
        }));

    /// <summary>Upright they wait below the window until the player asks for them.</summary>
    static void PlaceEmoji(ChatKeyboardController keyboard, bool isWide)
    {
        var (panel, isIn) = (keyboard.emojiContainer, isWide || keyboard.HasOpenEmoji);
        Tweens.Kill(panel);
        if (isIn)
            panel.SceneObject.SetActive(true);
        keyboard.closeEmojiKeyboardButton.SetActive(isIn && !isWide);
        (panel.AnchorMin, panel.AnchorMax) = (isWide ? Vector2.UnitX : Vector2.Zero, isWide ? Vector2.One : Vector2.UnitX);
        panel.Pivot = isWide ? new Vector2(1, 0.5f) : new Vector2(0.5f, 0);
        panel.SizeDelta = isWide ? new Vector2(EmojiWidth, 0) : new Vector2(0, EmojiHeight);
        panel.AnchoredPosition = new Vector2(0, isIn ? 0 : -EmojiHeight - 200);
    }

    static Element Header(FriendChatSceneController chat) => Driven<FriendChatPanelController>(header =>
    {
        chat.panelController = header;
        return Area(
            Picture("ui/plate-dark").Fill().Blocking(),
            Area(
                PlayerPortrait(84).At(new Vector2(0, 0.5f), 90).Out<ProfileFillerV2>(portrait => header.profileFiller = portrait),
                UserViewCell.StatusDot().At(new Vector2(0, 0.5f), 132, -32).Out<OnlineStatusRenderer>(dot => header.StatusRenderer = dot),
                WhiteText("", 42, align: CapitalLeft).Fill(178, 52, 130, 12).Named("friend name")
                    .Out<TextLabel>(label => header.userNameText = label),
                WhiteText("", 28, FontWeight.Bold, CapitalLeft, Theme.Mist).Fill(178, 16, 130, 66).Phrase("status_offline")
                    .Out<PhraseLocalizationRichTextUI>(label =>
                        (header.StatusRenderer.statusDescription, header.StatusRenderer.presentColor) = (label, Theme.Mint))
            ).Do(built => header.containerTransform = built.RectTransform!),
            RoundButton("cream", "glyphs/trash", chat.NavigateToConfirmPopup, 84).Named("delete chat")
                .At(new Vector2(1, 0.5f), -72, -2).Hidden().Do(built => chat.deleteChat = built));
    });

    internal static Element Empty() => Area(
        Icon("notices/no-messages", 340).At(new Vector2(0.5f), 0, 110),
        Text("chat_empty".GetLocalization(), 44, weight: FontWeight.ExtraBold).Height(60).At(new Vector2(0.5f), 0, -100)
            .Do(static built => built.RectTransform!.SetSize(Axis.Horizontal, 760)),
        Text("chat_empty_hint".GetLocalization(), 32, Theme.Muted, FontWeight.SemiBold).Size(760, 50).At(new Vector2(0.5f), 0, -160));

    /// <param name="hidesEmojiWhenWide">They have a place of their own then.</param>
    internal static Element Foot(ChatKeyboardController keyboard, bool hidesEmojiWhenWide = true) => Area(
        Area(
            RoundButton("cream", "glyphs/smile", keyboard.OpenEmojiPanel, 88).Named("open emoji").At(new Vector2(0, 0.5f), 44, -2)
                .Out<Button>(keyboard.disabledButton.Add)
                .Shaped((rect, isWide) => rect.SceneObject.SetActive(!isWide || !hidesEmojiWhenWide)),
            TextField("chat_write_hint".GetLocalization(), submitted: _ => keyboard.SendTyped(), limit: 200).Named("message")
                .Either(static it => it.Fill(104, 4, 104, 4), it => it.Fill(hidesEmojiWhenWide ? 0 : 104, 4, 104, 4))
                .Out<InputField>(field =>
                {
                    keyboard.inputField = field;
                    keyboard.disabledButton.Add(field);
                    field.StateChanged += (state, _) =>
                    {
                        if (state == SelectionState.Selected)
                            keyboard.OnChatPressed();
                    };
                })
        ).With<CanvasGroup>().Out<CanvasGroup>(group => keyboard.disabledGraphic = group),
        RoundButton("sun", "glyphs/send", keyboard.SendTyped, 88).Named("send")
            .At(new Vector2(1, 0.5f), -44, -2).Do(built => keyboard.sendButton = built),
        RoundButton("cream", "glyphs/info", keyboard.ShowUserBanInfo, 88).Named("why not").At(new Vector2(1, 0.5f), -44, -2).Hidden()
            .Do(built => keyboard.infoBanButton = built));
}
