using Harbinet.Players;
using static Harbinet.Players.ProfilePages;

namespace Harbinet.Emoji;

/// <summary>The profile's page of the emoji for matches, with the way to the whole collection.</summary>
public sealed class ChosenEmojiTab : BaseProfileTab
{
    readonly List<EmojiUI> slots = [];
    TextLabel count = null!;

    public static Element Build() => Driven<ChosenEmojiTab>(static tab => Page(
        Title("emoji_chosen"),
        Count().Out<TextLabel>(label => tab.count = label),
        Area(
            Well(EmojiGrid.Slots(tab.slots).Fill(36, 0, 36).Height(420)).Fill(bottom: 148),
            SunButton("emoji_arrange".GetLocalization(), Arrange, "glyphs/smile").Named("arrange").Bottom(116, 6).Width(680))));

    protected override void SetupTabGraphics()
    {
        var emoji = ServiceLocator.EmojiManager;
        emoji.CreateEmoji();
        EmojiGrid.FillSlots(slots, emoji.GetActiveEmoji(), static slot => slot.ChangeEmojiStatus(EmojiStatus.ACTIVE, punch: true));
        count.Text = EmojiPanelController.CountText;
    }

    static void Arrange() => ServiceLocator.NavigationSystem.NavigateImmediate(EmojiPanelScene.SceneName, null);
}
