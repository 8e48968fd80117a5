using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Harbinet.Zivazo.Core.DataModel;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

namespace ZivazoV2;

/// <summary>How to play, on one page: the idea in a few lines, and what each card is worth.</summary>
public static class RulesPopup
{
    /// <summary>From the strongest card on.</summary>
    static readonly CardRank[] TrumpOrder =
        [CardRank.Jack, CardRank.Nine, CardRank.Ace, CardRank.Ten, CardRank.King, CardRank.Queen, CardRank.Eight, CardRank.Seven];

    static readonly CardRank[] PlainOrder =
        [CardRank.Ace, CardRank.Ten, CardRank.King, CardRank.Queen, CardRank.Jack, CardRank.Nine, CardRank.Eight, CardRank.Seven];

    public static Popup Open(Transform layer, GameMode mode, int targetScore)
    {
        Popup popup = null!;
        void Close() => popup.Close();
        return popup = Popup.Open(layer, "rules", new Vector2(960, 1104), PopupPanel("rules_title".GetLocalization(), Close, false,
            Idea("icons/cards", (mode == GameMode.Coinche ? "rules_aim_coinche" : "rules_aim").GetLocalization()).Top(92, 92, 50),
            Idea("icons/swords", "rules_follow".GetLocalization()).Top(92, 192, 50),
            Idea("icons/trophy", "rules_win".GetLocalization(targetScore)).Top(92, 292, 50),
            Idea("icons/crown", "rules_points".GetLocalization()).Top(92, 392, 50),
            Values("rules_trump", TrumpOrder, SuitType.Hearts, isTrump: true).Top(220, 502, Theme.PanelPadding),
            Values("rules_plain", PlainOrder, SuitType.Spades, isTrump: false).Top(220, 734, Theme.PanelPadding),
            SunButton("rules_close".GetLocalization(), Close).Named("rules-close").Bottom(100, 34, Theme.PanelPadding)), Close);
    }

    static Element Idea(string icon, string text) => Area(
        Icon(icon, 76).At(new Vector2(0, 0.5f), 40),
        Text(text, 27, Theme.Ink, FontWeight.SemiBold, TextAlignment.MiddleLeft, wrap: true).Fill(104, 0, 0, 0));

    static Element Values(string key, CardRank[] order, SuitType suit, bool isTrump) => Well(
        Text(key.GetLocalization(), Theme.LabelText, Theme.Muted, align: TextAlignment.CapitalLeft).Top(34, 12, 30),
        WideRow(0, [.. order.Select(rank => Value(Card.FindCard(rank, suit)!, isTrump))]).Top(160, 48, 14));

    static Element Value(Card card, bool isTrump) => Area(
        Area(Around("ui/shadow-card", 0.34f, 0.7f), Picture(CardPictures.KeyOf(card.Id)).Fill()).Size(85, 119).At(new Vector2(0.5f, 1), 0, -60),
        Text(CardUtils.CardPoint(card.PrintableRank, isTrump).ToString(), 28, weight: FontWeight.ExtraBold).Bottom(34, 2));
}
