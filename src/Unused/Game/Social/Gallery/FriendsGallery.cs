using System.Globalization;
using Harbinet.NewHome.Friends;

namespace Harbinet.Social.Gallery;

/// <summary>
/// A list of dates and phrases on both sides, as a conversation has them, and the parts of lists that other features use.
/// </summary>
[Scene("Gallery.Friends")]
sealed class FriendsGallery : ScreenScene
{
    protected override Element Content() => Area(
        Backdrop("table/room"),
        PaperPanel(
            Text("Sample list", Theme.TitleText, weight: FontWeight.ExtraBold).Top(60, 30, 44),
            Driven<RecyclerScrollerControllerChatItems>(static list => list.Build()).Fill(44, 44, 44, 110)).Size(920, 640)
            .In(new(0.5f, 0.5f, 0, 380), new(0.5f, 0.5f, -475)),
        PaperPanel(
            Text("Parts of lists", Theme.TitleText, weight: FontWeight.ExtraBold).Top(60, 30, 44),
            Driven<PartsOfLists>(static list => list.Build()).Fill(44, 44, 44, 110)).Size(920, 640)
            .In(new(0.5f, 0.5f, 0, -340), new(0.5f, 0.5f, 475)));
}

/// <summary>A header with a button, and a menu that opens beside its row.</summary>
sealed class PartsOfLists : BaseTabController
{
    FloatingGenericBaloon balloon = null!;

    public Element Build() => Area(
        RowList(
            (typeof(HeaderWithButtonData), HeaderWithButtonViewCell.Build()),
            (typeof(FaceBookData), FacebookViewCell.Build()),
            (typeof(EmptyListData), EmptyListViewCell.Build()),
            (typeof(EmptyData), EmptyViewCell.Build())),
        FloatingGenericBaloon.Build().Out<FloatingGenericBaloon>(it => balloon = it),
        Area().Size(84, 84).At(Vector2.One, -50, 52).With<RawImage>().With<UserAvatarLoader>()
            .Do(static built => built.GetComponent<UserAvatarLoader>()!.User = new RuzuraDeze { AvatarId = "bun" }));

    public override Task Load()
    {
        scrollDataList =
        [
            new HeaderWithButtonData { key = "friends_title", fontSize = 34, buttonKey = "chat_delete_confirm", buttonAction = Open },
            new FaceBookData(),
            new EmptyListData
            {
                key = "friend_requests_none",
                fontSize = 44,
                picture = "no-messages",
                descriptionKey = "friend_requests_none_hint"
            },
            new EmptyData(),
        ];
        SetupScroll();
        return Task.CompletedTask;
    }

    void Open() => balloon.CreateBaloon(
        recyclingList.ActiveCells[0].Transform.GetComponentInChildren<Button>()!.Transform,
        new("friends_menu_profile", balloon.CloseBaloon), new("friends_menu_write", balloon.CloseBaloon),
        new("friends_menu_remove", balloon.CloseBaloon, false));
}

sealed record RSDemoDate(DateTime Date);

sealed record RSDemoPhrase(string Text, bool IsRight);

sealed class RecyclerScrollerControllerChatItems : Component, IRecyclingListDelegate
{
    static readonly object[] Items =
    [
        new RSDemoDate(new(2027, 3, 9)), Said("Good evening!", false), Said("Good evening, partner.", true),
        new RSDemoDate(new(2027, 3, 10)), .. Enumerable.Range(1, 40).Select(static number => Said($"Phrase {number}", number % 3 == 0)),
    ];

    readonly Element date = DemoCell.Build<DemoRSDateCellView>("chat/line", 230, 0.5f),
        left = DemoCell.Build<DemoRSTextLeftCellView>("chat/balloon-theirs", 420, 0),
        right = DemoCell.Build<DemoRSTextRightCellView>("chat/balloon-mine", 420, 1);

    RecyclingList list = null!;

    public Element Build() => Area(ScrollView(Axis.Vertical, 0).With<RecyclingList>(it => (list, it.Spacing) = (it, 10)));

    public int GetCellCount(RecyclingList asking) => Items.Length;

    public float GetCellSize(RecyclingList asking, int dataIndex) => Items[dataIndex] is RSDemoDate ? 60 : 92;

    public RecyclingCell GetCell(RecyclingList asking, int dataIndex, int cellIndex)
    {
        var (template, text) = Items[dataIndex] switch
        {
            RSDemoDate day => (date, day.Date.ToString("dd/MM/yyyy", CultureInfo.InvariantCulture)),
            RSDemoPhrase phrase => (phrase.IsRight ? right : left, phrase.Text),
            _ => throw new InvalidOperationException("There are dates and phrases only."),
        };
        var cell = asking.GetCell<DemoCell>(template);
        cell.Show(text);
        return cell;
    }

    protected override void OnStart() => list.Delegate = this;

    static RSDemoPhrase Said(string text, bool isRight) => new(text, isRight);
}

abstract class DemoCell : RecyclingCell
{
    TextLabel label = null!;

    public static Element Build<T>(string ground, float width, float side) where T : DemoCell, new() => Driven<T>(cell =>
        Picture(ground).Size(width, ground == "chat/line" ? 52 : 84).At(new(side, 0.5f), pivot: new(side, 0.5f)).Containing(
            Text("", 28).Fill(24, 4, 24, 0).Out<TextLabel>(text => cell.label = text)));

    public void Show(string text) => label.Text = text;
}

sealed class DemoRSDateCellView : DemoCell;

sealed class DemoRSTextLeftCellView : DemoCell;

sealed class DemoRSTextRightCellView : DemoCell;
