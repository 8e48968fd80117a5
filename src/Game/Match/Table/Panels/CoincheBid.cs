using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2;

/// <summary>
/// The bid that the local player puts together in the auction of Coinche: a value, a suit, and the keys that choose them.
/// </summary>
sealed class CoincheBid
{
    static readonly TargetScoreZivazoCoinche[][] Values =
    [
        [
            TargetScoreZivazoCoinche.A80, TargetScoreZivazoCoinche.A90, TargetScoreZivazoCoinche.A100,
            TargetScoreZivazoCoinche.A110, TargetScoreZivazoCoinche.A120, TargetScoreZivazoCoinche.A130,
        ],
        [
            TargetScoreZivazoCoinche.A140, TargetScoreZivazoCoinche.A150, TargetScoreZivazoCoinche.A160,
            TargetScoreZivazoCoinche.Capot, TargetScoreZivazoCoinche.General,
        ],
    ];

    readonly BiddingPanel panel;
    readonly Dictionary<TargetScoreZivazoCoinche, ChoiceKey> valueKeys = [];
    readonly Dictionary<ContractSuit, ChoiceKey> suitKeys = [];
    Button button = null!;
    TextLabel buttonText = null!;
    Image buttonSuit = null!;
    TargetScoreZivazoCoinche? value;
    ContractSuit? suit;

    /// <summary>Begins with the lowest value that may be bid, and without a suit.</summary>
    public CoincheBid(BiddingPanel panel)
    {
        this.panel = panel;
        value = Values.SelectMany(static row => row).Cast<TargetScoreZivazoCoinche?>().FirstOrDefault(offer => MayBid(offer!.Value));
    }

    /// <summary>The finished bid, once value and suit are chosen.</summary>
    public CoincheContractData Chosen => new(suit!.Value, value!.Value);

    /// <summary>The rows of keys, the values above the suits.</summary>
    public IEnumerable<Element> Keys() =>
    [
        .. Values.Select(row => WideRow(14, [.. row.Select(ValueKey)]).Layout(height: 84)),
        WideRow(12, [.. Enum.GetValues<ContractSuit>().Select(SuitKey)]).Layout(height: 134),
    ];

    /// <summary>It shows what is chosen, and can be pressed once both are.</summary>
    public Element BidButton(Action pressed) => SunButton("bidding_bid".GetLocalization(), pressed, "suits/hearts")
        .Named("bid").Out<Button>(it => button = it).Out<TextLabel>(it => buttonText = it)
        .Do(built => buttonSuit = Array.Find(built.GetComponentsInChildren<Image>(includeInactive: true), image => image.Name == "hearts")!)
        // It reads like a bid: first the points, then the suit.
        .Do(_ => buttonSuit.Transform.SetAsLastSibling());

    /// <summary>Marks what is chosen on the keys and the button, once these are built.</summary>
    public void Show()
    {
        foreach (var (offer, key) in valueKeys)
            key.IsChosen = offer == value;
        foreach (var (offer, key) in suitKeys)
            key.IsChosen = offer == suit;
        button.Interactable = value is not null && suit is not null;
        buttonText.Text = value is null ? "bidding_bid".GetLocalization()
            : suit is null ? "bidding_choose_trump".GetLocalization()
            : $"{"bidding_bid".GetLocalization()} {BiddingPanel.NameOf(value.Value)}";
        buttonSuit.SceneObject.SetActive(suit is not null);
        if (suit is { } chosen)
            buttonSuit.Sprite = Sprites.Get(ContractPictures.Of(chosen));
    }

    bool MayBid(TargetScoreZivazoCoinche offer) =>
        panel.IsLegal(new JePrendsContractCoinche { PlayerId = panel.LocalPlayer, Value = offer, Trump = ContractSuit.Hearts });

    Element ValueKey(TargetScoreZivazoCoinche offer) =>
        Key(() => Choose(offer), Text(BiddingPanel.NameOf(offer), 40, weight: FontWeight.ExtraBold).Fill(6, 0, 6, 0))
            .Named($"value-{(int)offer}").Out<ChoiceKey>(key => valueKeys[offer] = key)
            .Do(built => built.GetComponent<Button>()!.Interactable = MayBid(offer))
            .Layout(flexibleWidth: offer is TargetScoreZivazoCoinche.Capot or TargetScoreZivazoCoinche.General ? 1.5f : 1);

    Element SuitKey(ContractSuit offer) =>
        BiddingPanel.SuitKey(ContractPictures.Of(offer), $"suit_{offer.ToString().ToLowerInvariant()}", () => Choose(offer))
            .Out<ChoiceKey>(key => suitKeys[offer] = key)
            .Do(built => built.GetComponent<Button>()!.Interactable = value is not null);

    void Choose(TargetScoreZivazoCoinche chosen)
    {
        value = chosen;
        Show();
    }

    void Choose(ContractSuit chosen)
    {
        suit = chosen;
        Show();
        panel.Considered(chosen);
    }
}
