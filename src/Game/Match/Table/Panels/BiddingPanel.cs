using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2;

/// <summary>Asks the local player for a bid, with only the legal ones enabled.</summary>
public sealed class BiddingPanel : DockedPanel
{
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
            .. suits.Select(suit =>
                SuitKey(ContractPictures.Of(suit), $"suit_{CardPictures.SuitKey(suit)}", () => Answer(() => answer(false, suit)))),
        ]).Bottom(140, 54, Theme.PanelPadding));
    }

    /// <summary>The auction of Coinche: a value and a suit, a coinche or surcoinche, or a pass.</summary>
    public void AskCoinche(Contract? contract, bool isMyContract, Action<bool, CoincheContractData> answer)
    {
        var bid = new CoincheBid(this);
        var current = contract is { Taken: true } ? contract : null;
        var isRedouble = current is { Double: true };
        var coincheKey = isRedouble ? "table_surcoinche" : "table_coinche";
        // Only the takers answer a coinche, though the rules would let its caller's partner do so too.
        var mayCoinche = current is not null && isMyContract == isRedouble
            && IsLegal(new JeCoincheContractCoinche { PlayerId = LocalPlayer });

        Open("bidding", 614, "bidding_your_bid".GetLocalization(), Column(14,
        [
            .. bid.Keys(),
            WideRow(Theme.ButtonGap,
                CreamButton("bidding_pass".GetLocalization(), () => Answer(() => answer(true, default))).Named("pass")
                    .Layout(flexibleWidth: 1),
                CoralButton(coincheKey.GetLocalization(),
                    () => Answer(() => answer(false, new CoincheContractData(default, default, !isRedouble, isRedouble))))
                    .Named("coinche").Do(built => built.GetComponent<Button>()!.Interactable = mayCoinche).Layout(flexibleWidth: 1.2f),
                bid.BidButton(() => Answer(() => answer(false, bid.Chosen))).Layout(flexibleWidth: 1.65f)).Layout(height: 112),
        ]).Fill(Theme.PanelPadding, 46, Theme.PanelPadding, 84));
        bid.Show();
    }

    public static string NameOf(TargetScoreZivazoCoinche value) => value switch
    {
        TargetScoreZivazoCoinche.Capot => "table_capot".GetLocalization(),
        TargetScoreZivazoCoinche.General => "table_general".GetLocalization(),
        _ => Marshall.ShownValue((int)value).ToString(),
    };

    /// <summary>The local player's number in the rules.</summary>
    public int LocalPlayer { get; set; }

    internal static Element SuitKey(string picture, string key, Action pressed) =>
        Key(pressed,
            Icon(picture, 66).At(new Vector2(0.5f, 1), 0, -46),
            Text(key.GetLocalization(), Theme.SmallestText, Theme.Muted, FontWeight.Bold).Bottom(34, 9, 4)).Named(key);
}
