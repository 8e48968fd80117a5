using Harbinet.Emoji;

namespace Harbinet.Social;

/// <summary>The two kinds of emoji of a chat: the animated ones, which the player collects, and the classic ones.</summary>
public sealed class ChatEmojiKeyBoardController : Component
{
    const int Columns = 6, ColumnsAside = 3;

    TabController tabs = null!;

    public static Element Build(ChatKeyboardController keyboard) => Driven<ChatEmojiKeyBoardController>(panel => TabbedPaper(
        ("animated emoji", "glyphs/smile", "chat_emoji_new".GetLocalization(), NewEmojiChatPanel.Build(keyboard)),
        ("classic emoji", "glyphs/smile", "chat_emoji_classic".GetLocalization(), Classic(keyboard)))
        .Out<TabController>(controller => panel.tabs = controller));

    public void EnableNewEmoji() => tabs.SetTab(0);

    public void EnableOldEmoji() => tabs.SetTab(1);

    /// <summary>A grid of emoji, six across when it comes from below and three when it stands at the side.</summary>
    public static Element EmojiGrid(ChatKeyboardController keyboard) => Grid(Columns, tallest: 150, gap: 12).Shaped((rect, _) =>
        rect.GetComponent<GridLayoutGroup>()!.ConstraintCount = keyboard.IsSliding ? Columns : ColumnsAside);

    static Element Classic(ChatKeyboardController keyboard) => ScrollView(Axis.Vertical, 0, EmojiGrid(keyboard).Containing(
    [
        .. ClassicEmoji.All.Select(emoji => Area(Area(
                Picture("emoji/cell").Fill(),
                Picture(emoji.Picture).Inset(22).Out<Image>(static image => image.PreserveAspect = true)).Named("Face"))
            .Pressable(() => keyboard.AddEmojiToText(emoji.Id)).AsSwitch().Named(emoji.Picture[(emoji.Picture.LastIndexOf('/') + 1)..])),
    ]));
}
