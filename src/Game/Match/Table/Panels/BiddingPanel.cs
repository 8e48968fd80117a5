using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2;

/// <summary>Asks the local player for a bid, with only the legal ones enabled.</summary>
public sealed class BiddingPanel : DockedPanel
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

    /// <summary>Whether the local player may make that move now.</summary>
    public Func<GameAction, bool> IsLegal { get; set; } = static _ => true;

    /// <summary>The player looks at the hand with that trump in mind.</summary>
    public Action<ContractSuit> Considered { get; set; } = static _ => { };

    /// <summary>The first round of the classic mode: take with the suit of the turned-up card, or pass.</summary>
    public void AskFirst(int shownCard, Action<bool> answer)
    {
        var suit = Card.SuitOf(shownCard);
        Open("bidding", 292, $"bidding_take_{CardPictures.SuitKey(suit)}".GetLocalization(), WideRow(Theme.ButtonGap,
            CreamButton("bidding_pass".GetLocalization(), () => Answer(() => answer(true))).Named("pass").Layout(flexibleWidth: 2),
            SunButton("bidding_take".GetLocalization(), () => Answer(() => answer(false)), ContractPictures.Of(suit), Theme.MainButtonText)
                .Named("take").Layout(flexibleWidth: 3))
            .Bottom(118, 52, Theme.PanelPadding));
    }

    /// <summary>The second round: take with one of the other suits, or pass.</summary>
    public void AskSecond(int shownCard, Action<bool, SuitType> answer)
    {
        var shown = Card.SuitOf(shownCard);
        var suits = new[] { SuitType.Hearts, SuitType.Diamonds, SuitType.Clubs, SuitType.Spades }.Where(suit => suit != shown);
        Open("bidding", 322, "bidding_choose_trump".GetLocalization(), WideRow(Theme.ButtonGap,
        [
            // Where it stood in the first round, so that a hurried second click never takes a suit.
            CreamButton("bidding_pass".GetLocalization(), () => Answer(() => answer(true, shown))).Named("pass").Layout(flexibleWidth: 2),
            .. suits.Select(suit => SuitKey(ContractPictures.Of(suit), $"suit_{CardPictures.SuitKey(suit)}", () => Answer(() => answer(false, suit)))),
        ]).Bottom(140, 54, Theme.PanelPadding));
    }

    /// <summary>The auction of Coinche: a value and a suit, a coinche or surcoinche, or a pass.</summary>
    public void AskCoinche(Contract? contract, bool isMyContract, Action<bool, CoincheContractData> answer)
    {
        var current = contract is { Taken: true } ? contract : null;
        var value = Values.SelectMany(static row => row).Cast<TargetScoreZivazoCoinche?>().FirstOrDefault(offer => MayBid(offer!.Value));
        ContractSuit? suit = null;
        var valueKeys = new Dictionary<TargetScoreZivazoCoinche, ChoiceKey>();
        var suitKeys = new Dictionary<ContractSuit, ChoiceKey>();
        Button bid = null!;
        TextLabel bidText = null!;
        Image bidSuit = null!;

        var isRedouble = current is { Double: true };
        var coincheKey = isRedouble ? "table_surcoinche" : "table_coinche";
        // Only the takers answer a coinche, though the rules would let its caller's partner do so too.
        var mayCoinche = current is not null && isMyContract == isRedouble && IsLegal(new JeCoincheContractCoinche { PlayerId = LocalPlayer });

        Open("bidding", 614, "bidding_your_bid".GetLocalization(), Column(14,
        [
            .. Values.Select(row => WideRow(14, [.. row.Select(ValueKey)]).Layout(height: 84)),
            WideRow(12, [.. Enum.GetValues<ContractSuit>().Select(TrumpKey)]).Layout(height: 134),
            WideRow(Theme.ButtonGap,
                CreamButton("bidding_pass".GetLocalization(), () => Answer(() => answer(true, default))).Named("pass").Layout(flexibleWidth: 1),
                CoralButton(coincheKey.GetLocalization(), () => Answer(() => answer(false, new CoincheContractData(default, default, !isRedouble, isRedouble))))
                    .Named("coinche").Do(built => built.GetComponent<Button>()!.Interactable = mayCoinche).Layout(flexibleWidth: 1.2f),
                SunButton("bidding_bid".GetLocalization(),
                    () => Answer(() => answer(false, new CoincheContractData(suit!.Value, value!.Value))), "suits/hearts")
                    .Named("bid").Out<Button>(it => bid = it).Out<TextLabel>(it => bidText = it)
                    .Do(built => bidSuit = Array.Find(built.GetComponentsInChildren<Image>(includeInactive: true), image => image.Name == "hearts")!)
                    // It reads like a bid: first the points, then the suit.
                    .Do(_ => bidSuit.Transform.SetAsLastSibling())
                    .Layout(flexibleWidth: 1.65f)).Layout(height: 112),
        ]).Fill(Theme.PanelPadding, 46, Theme.PanelPadding, 84));
        ShowChoice();

        bool MayBid(TargetScoreZivazoCoinche offer) =>
            IsLegal(new JePrendsContractCoinche { PlayerId = LocalPlayer, Value = offer, Trump = ContractSuit.Hearts });

        Element ValueKey(TargetScoreZivazoCoinche offer) =>
            Key(() => Choose(offer, null), Text(NameOf(offer), 40, weight: FontWeight.ExtraBold).Fill(6, 0, 6, 0))
            .Named($"value-{(int)offer}").Out<ChoiceKey>(key => valueKeys[offer] = key)
            .Do(built => built.GetComponent<Button>()!.Interactable = MayBid(offer))
            .Layout(flexibleWidth: offer is TargetScoreZivazoCoinche.Capot or TargetScoreZivazoCoinche.General ? 1.5f : 1);

        Element TrumpKey(ContractSuit offer) =>
            SuitKey(ContractPictures.Of(offer), $"suit_{offer.ToString().ToLowerInvariant()}", () => Choose(null, offer))
                .Out<ChoiceKey>(key => suitKeys[offer] = key)
                .Do(built => built.GetComponent<Button>()!.Interactable = value is not null);

        void Choose(TargetScoreZivazoCoinche? newValue, ContractSuit? newSuit)
        {
            value = newValue ?? value;
            suit = newSuit ?? suit;
            ShowChoice();
            if (newSuit is { } trump)
                Considered(trump);
        }

        void ShowChoice()
        {
            foreach (var (offer, key) in valueKeys)
                key.IsChosen = offer == value;
            foreach (var (offer, key) in suitKeys)
                key.IsChosen = offer == suit;
            bid.Interactable = value is not null && suit is not null;
            bidText.Text = value is null ? "bidding_bid".GetLocalization()
                : suit is null ? "bidding_choose_trump".GetLocalization()
                : $"{"bidding_bid".GetLocalization()} {NameOf(value.Value)}";
            bidSuit.SceneObject.SetActive(suit is not null);
            if (suit is { } chosen)
                bidSuit.Sprite = Sprites.Get(ContractPictures.Of(chosen));
        }
    }

    public static string NameOf(TargetScoreZivazoCoinche value) => value switch
    {
        TargetScoreZivazoCoinche.Capot => "table_capot".GetLocalization(),
        TargetScoreZivazoCoinche.General => "table_general".GetLocalization(),
        _ => Marshall.ShownValue((int)value).ToString(),
    };

    /// <summary>The local player's number in the rules.</summary>
    public int LocalPlayer { get; set; }

    static Element SuitKey(string picture, string key, Action pressed) =>
        Key(pressed,
            Icon(picture, 66).At(new Vector2(0.5f, 1), 0, -46),
            Text(key.GetLocalization(), Theme.SmallestText, Theme.Muted, FontWeight.Bold).Bottom(34, 9, 4)).Named(key);
}
