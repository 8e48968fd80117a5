using Harbinet.Emoji;
using Harbinet.Store.Backend;

namespace Harbinet.Players.Gallery;

/// <summary>The older emoji page of a profile. Opened in the running game it swaps and buys.</summary>
[Scene("Gallery.EmojiTab")]
sealed class EmojiTabGallery : ScreenScene
{
    protected override Element Content() => Area(Backdrop("table/room"),
        PaperPanel(Driven<EmojiTabController>(Page).Inset(44))
            .Either(static it => it.Size(1000, 1500), static it => it.Size(1000, 960)).With<Opening>());

    static Element Page(EmojiTabController tab) => Area(
        Text("", 32, Theme.Muted, align: TextAlignment.CapitalRight).Top(50).Out<TextLabel>(label => tab.emojiCountText = label),
        Text("emoji_suggestion".GetLocalization(), 30, Theme.Muted, align: TextAlignment.CapitalLeft, wrap: true).Top(80, 0)
            .Do(static line => line.RectTransform!.OffsetMax -= new Vector2(330, 0)).Do(built => tab.emojiCollectionSuggestion = built),
        EmojiGrid.Slots(tab.chosenEmojiList).Top(360, 104),
        Area(ScrollView(Axis.Vertical, 0, Grid(EmojiGrid.Columns, tallest: 190).Do(built => tab.allEmojiPanel = built.Transform))
                .Out<ScrollRect>(scroll => tab.scroll = scroll)).Fill(top: 494).Do(built => tab.bottomEmojiPanel = built),
        UseEmojiPopup.Build().Out<UseEmojiPopup>(popup => tab.useEmojiPopup = popup),
        Driven<EmojiMidPanel>(preview => Area(
                Picture("ui/plate-dark").Fill(),
                EmojiUI.Build(ground: null).Size(280, 280).Out<EmojiUI>(cell => (tab.emojiMidPanel = preview).largeCell = cell)).Blocking())
            .Size(420, 360).At(new Vector2(0.5f, 1), 0, -270).Hidden())
        .Do(_ => tab.storeButton = SunButton("", size: 34).Named("buy").Size(230, 96)
            .Selling(static seller => seller.turnOffIfNotAvailable = false));

    sealed class Opening : Component
    {
        protected override void OnStart()
        {
            var tab = GetComponentInChildren<EmojiTabController>()!;
            if (ServiceLocator.HasInstance)
            {
                tab.UserToDisplay = ServiceLocator.RuzuraDeze;
                return;
            }

            ServiceLocator.MainConfig.emoji = [.. Enumerable.Range(200, 16).Select(static number =>
                new Serialization_EmojiConfig { _id = number, pack = number < 208 ? "sun" : "fox", free = number < 212 })];
            ServiceLocator.EmojiManager.CreateEmoji();
            tab.ShowCollection();
        }
    }
}
