using Harbinet.Social;
using static Harbinet.Social.ChatMessageUtils;

namespace Harbinet.Club;

/// <summary>The club's chat: the messages, what is shown of them, and what members can do together.</summary>
static class ClubChatPage
{
    /// <summary>Shown while there is nothing to read.</summary>
    public const string EmptyNotice = "nothing written";

    /// <summary>Shown while the filter leaves nothing.</summary>
    public const string FilterNotice = "nothing of this kind";

    const float Line = 96, Gap = 14, EmojiHeight = 640, FilterWidth = 300;

    /// <summary>The duels' time stands out above its button.</summary>
    const float TimerRoom = 20;

    static readonly (string Text, ClubChatMessageType Type)[] Filters =
    [
        ("club_filter_all", ~ClubChatMessageType.None),
        ("club_filter_messages", ClubChatMessageType.Message | ClubChatMessageType.Date),
        ("club_filter_requests", ClubChatMessageType.Request | ClubChatMessageType.Date),
        ("club_filter_news", ClubChatMessageType.Notification | ClubChatMessageType.PassPurchased
            | ClubChatMessageType.FireEventExtended | ClubChatMessageType.Date),
    ];

    public static Element Build() => Driven<ClubChatKeyboardController>(bar => Area(
        ChatRecyclerScroller.Build().Do(AddClubRows)
            .Either(static it => it.Fill(bottom: 2 * (Line + Gap) + TimerRoom), static it => it.Fill(bottom: Line + Gap + TimerRoom)),
        FriendChatScene.Empty().Fill(bottom: Line).Named(EmptyNotice).Hidden(),
        Text("club_filter_nothing".GetLocalization(), 32, Theme.Muted, FontWeight.SemiBold).Fill(bottom: Line).Named(FilterNotice).Hidden(),
        WideRow(Gap, Share(FilterKey(bar)), Share(AskIngredientButtonController.Build(), 1.35f), Share(ClubDuelButton.Build()))
            .Either(static it => it.Bottom(Line, Line + Gap),
                static it => it.Bottom(Line).Do(static built => built.RectTransform!.AnchorMax = new(0.52f, 0))),
        FriendChatScene.Foot(bar, hidesEmojiWhenWide: false)
            .Either(static it => it.Bottom(Line), static it => it.Bottom(Line).Do(static built =>
            {
                built.RectTransform!.AnchorMin = new(0.52f, 0);
                built.RectTransform.OffsetMin = built.RectTransform.OffsetMin with { X = Gap };
            })),
        Area().Pressable(bar.OnCloseButtonClicked).AsGround().Named("close emoji")
            .ClosedByEscape(() => bar.HasOpenEmoji, bar.OnCloseButtonClicked).Do(built => bar.closeEmojiKeyboardButton = built),
        ChatEmojiKeyBoardController.Build(bar).Named("emoji panel").Hidden().Do(built =>
        {
            var panel = bar.emojiContainer = built.RectTransform!;
            (panel.AnchorMin, panel.AnchorMax, panel.Pivot) = (Vector2.Zero, Vector2.UnitX, new(0.5f, 0));
            (panel.SizeDelta, panel.AnchoredPosition) = (new(0, EmojiHeight), new(0, -EmojiHeight - 200));
        }),
        FilterList(bar)));

    static Element FilterKey(ClubChatKeyboardController bar) => CreamButton(" ", bar.SwapFiltersPanel, "glyphs/filter", 30)
        .AsSwitch().Named("filter").Out<TextLabel>(label => bar.filterText = label)
        .Do(built =>
        {
            bar.filterArrow = Icon("glyphs/down", 30, Theme.Muted).At(new Vector2(1, 0.5f), -30, 4)(built.Transform).RectTransform!;
            var face = (RectTransform)bar.filterText.Transform.Parent!;
            face.OffsetMax = face.OffsetMax with { X = -50 };
        })
        // Across, there is room for the word alone.
        .Shaped((_, isWide) => bar.filterText.Transform.Parent!.GetChild(0).SceneObject.SetActive(!isWide));

    static Element Share(Element key, float size = 1) => key.Layout(width: 0, flexibleWidth: size);

    /// <summary>Opens upwards from its button.</summary>
    static Element FilterList(ClubChatKeyboardController bar) =>
        Picture("ui/panel").Named("filters").Hidden().With<ToggleGroup>(group => bar.filterToggleGroup = group)
            .ClosedByEscape(() => bar.filtersOpen, bar.CloseFiltersPanel)
            .Containing([.. Filters.Select((filter, i) => FilterRow(bar, filter.Text, filter.Type, i))])
            .Do(built =>
            {
                var list = bar.filtersContainer = built.RectTransform!;
                list.AnchorMin = list.AnchorMax = list.Pivot = Vector2.Zero;
                list.SizeDelta = new(FilterWidth + 60, 84 * Filters.Length + 44);
                list.LocalScale = new(1, 0, 1);
            }).Shaped(static (list, isWide) => list.AnchoredPosition = new(0, isWide ? Line + Gap : 2 * Line + 2 * Gap));

    // The parts are handed over when the row is built.
    static Element FilterRow(ClubChatKeyboardController bar, string text, ClubChatMessageType type, int place) => Area(
        Text("", 32, align: TextAlignment.CapitalLeft).Fill(84, 0, 10, 0).Phrase(text),
        Icon("glyphs/check", 40, Theme.Teal).At(new Vector2(0, 0.5f), 42))
        .Top(84, 20 + 84 * place, 18).Blocking().Named(text).Do(built => built.AddComponent<Toggle>(toggle =>
        {
            toggle.IsTabStop = true;
            toggle.Graphic = built.Find("check")!.GetComponent<Image>();
            toggle.Group = bar.filterToggleGroup;
            toggle.OnValueChanged.AddListener(bar.OnFilterChanged);
            bar.filters.Add(new(type, built.GetComponentInChildren<PhraseLocalizationRichTextUI>(includeInactive: true)!, toggle));
        }));

    static void AddClubRows(SceneObject built)
    {
        var list = built.GetComponent<ChatRecyclerScroller>()!;
        list.systemMessageTemplate = ClubSystemMessageViewCell.Build();
        list.fillSystemMessage = static (cell, message) => ((ClubSystemMessageViewCell)cell).SetData(message);
        list.ingredientMessageTemplate = ClubIngredientMessageViewCell.Build();
        list.fillIngredientMessage = static (cell, message) => ((ClubIngredientMessageViewCell)cell).SetData(message);
    }
}
