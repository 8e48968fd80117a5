using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2;

/// <summary>The last trick in small, for whoever looked away: each card lies towards its player, and the winner's is gold.</summary>
public sealed class LastTrick : WindowFollower
{
    static readonly (PlayerID Player, Vector2 Place)[] Places =
        [(PlayerID.Top, new(0, 37)), (PlayerID.Left, new(-66, 0)), (PlayerID.Right, new(66, 0)), (PlayerID.Bottom, new(0, -37))];

    SceneObject? shown;

    public TableLayout Layout { get; set; } = null!;

    public void Show(PlayerID winner, IReadOnlyDictionary<PlayerID, int> cards)
    {
        Clear();
        shown = Area(
                Text("deal_last_trick".GetLocalization(), Theme.SmallestText, Theme.Mist, FontWeight.SemiBold)
                    .Size(220, 30).At(new Vector2(0.5f), 0, 94),
                Area([.. Places.Select(place =>
                    Small(GameUtils.GetCardById(cards[place.Player]), place.Player == winner)
                        .At(new Vector2(0.5f), place.Place.X, place.Place.Y))]))
            .Size(200, 150).Named("last-trick")(Transform);
        shown.AddComponent<CanvasGroup>(group => group.Alpha = 0).TweenFade(1, 0.2f);
        FindPlace();
    }

    public void Clear()
    {
        Destroy(shown);
        shown = null;
    }

    public override void FindPlace()
    {
        if (!shown.IsPresent())
            return;
        shown.SetActive(Layout.LastTrick is not null);
        shown.RectTransform!.AnchoredPosition = Layout.LastTrick ?? default;
    }

    /// <summary>Only what tells the card; its picture would be too small to read.</summary>
    static Element Small(Card card, bool wins) => Area(
        Picture("ui/key", Theme.Sun).Inset(-10).Hidden(!wins),
        Picture("ui/key").Fill(),
        Text(CardPictures.LetterOf(card), 66, ColorOf(card.Suit), FontWeight.ExtraBold).Top(70, 8, 2),
        Icon(ContractPictures.Of(card.Suit), 52).At(new Vector2(0.5f, 0), 0, 40)).Size(116, 140).Scaled(0.5f);

    static Color ColorOf(SuitType suit) => suit switch
    {
        SuitType.Hearts => Theme.Hearts,
        SuitType.Diamonds => Theme.Diamonds,
        SuitType.Clubs => Theme.Clubs,
        _ => Theme.Spades,
    };
}
