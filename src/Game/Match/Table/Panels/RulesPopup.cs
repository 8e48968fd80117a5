using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

namespace ZivazoV2;

/// <summary>How to play one of the two modes, on four pages: everything that the table can show has its line.</summary>
public static class RulesPopup
{
    const float IdeaHeight = 128;

    static readonly string[] Pages = ["rules_page_play", "rules_page_bids", "rules_page_points", "rules_page_cards"];

    public static Popup Open(Transform layer, GameMode mode, int targetScore)
    {
        Popup popup = null!;
        SceneObject pages = null!;
        var isCoinche = mode == GameMode.Coinche;
        return popup = Popup.Open(layer, "rules", new Vector2(980, 1136), PopupPanel("rules_title".GetLocalization(), Close, false,
            Choice(0, Turn, [.. Pages.Select(static key => key.GetLocalization())]).Top(82, 88, Theme.PanelPadding),
            Area(Play(targetScore), Bids(isCoinche).Hidden(), Points(isCoinche).Hidden(), Cards(mode).Hidden())
                .Fill(Theme.PanelPadding, 150, Theme.PanelPadding, 188).Do(built => pages = built),
            SunButton("rules_close".GetLocalization(), Close).Named("rules-close").Bottom(100, 38, Theme.PanelPadding)), Close);

        void Close() => popup.Close();

        void Turn(int page)
        {
            for (var i = 0; i < Pages.Length; i++)
                pages.Transform.Children[i].SceneObject.SetActive(i == page);
        }
    }

    static Element Play(int targetScore) => Page(
        Idea("icons/trophy", "rules_aim", targetScore),
        Idea("icons/cards", "rules_follow"),
        Idea("icons/swords", "rules_trumping"),
        Idea("icons/crown", "rules_trick"),
        Idea("icons/hourglass", "rules_time"),
        Idea("icons/search-cards", "rules_signs"));

    static Element Bids(bool isCoinche) => isCoinche
        ? Page(
            Idea("icons/chat", "rules_auction"),
            Idea("suits/all-trump", "rules_all_trump"),
            Idea("suits/no-trump", "rules_no_trump"),
            Idea("icons/crown", "rules_capot_bid"),
            Idea("icons/swords", "rules_coinche"),
            Idea("icons/cards", "rules_all_pass"))
        : Page(
            Idea("suits/hearts", "rules_first_round"),
            Idea("suits/all-trump", "rules_second_round"),
            Idea("icons/crown", "rules_taker"),
            Idea("icons/cards", "rules_all_pass"));

    static Element Points(bool isCoinche) => isCoinche
        ? Page(
            Idea("icons/trophy", "rules_made_coinche"),
            Idea("icons/shield", "rules_failed_coinche"),
            Idea("icons/star", "rules_bonus_coinche"),
            Idea("icons/crown", "rules_pair"),
            Idea("icons/cards", "rules_sequences"),
            Idea("icons/gem", "rules_fours"))
        : Page(
            Idea("icons/trophy", "rules_made"),
            Idea("icons/shield", "rules_failed"),
            Idea("icons/star", "rules_bonus"),
            Idea("icons/crown", "rules_pair"));

    static Element Cards(GameMode mode)
    {
        var (rules, hearts) = (ScoreCalculatorFactory.GetScoreCalculator(mode), new Contract { Trump = SuitType.Hearts });
        var rows = mode == GameMode.Coinche ? 1 : 2;
        Element[] always = [Values("rules_trump", SuitType.Hearts, hearts, rules, rows), Values("rules_plain", SuitType.Spades, hearts, rules, rows)];
        return mode != GameMode.Coinche ? Page(always) : Page(
        [
            .. always,
            Values("suit_alltrump", SuitType.Diamonds, new() { Trump = SuitType.Undefined, AllTrump = true }, rules),
            Values("suit_notrump", SuitType.Clubs, new() { Trump = SuitType.Undefined, NoTrump = true }, rules),
        ]);
    }

    static Element Page(params Element[] parts) =>
        Column(6, [.. parts.Select(static part => part.Layout(flexibleHeight: 1))]);

    static Element Idea(string icon, string key, params object[] values) => Area(
        Icon(icon, 76).At(new Vector2(0, 0.5f), 52),
        Text(key.GetLocalization(values), 29, Theme.Ink, FontWeight.SemiBold, TextAlignment.MiddleLeft, wrap: true).Fill(116, 0, 8))
        .Layout(height: IdeaHeight, flexibleHeight: 1);

    /// <summary>A suit from its strongest card on, with the points that the rules themselves give.</summary>
    static Element Values(string key, SuitType suit, Contract contract, IScoreCalculator rules, int rows = 1) => Well(
        Text(key.GetLocalization(), Theme.LabelText, Theme.Muted, align: TextAlignment.CapitalLeft).Top(34, 8, 30),
        Area(
        [
            .. Enumerable.Range((int)suit * 8, 8).Select(GameUtils.GetCardById).OrderByDescending(card => rules.GetCardRank(card, contract))
                .Select((card, i) => Area(Value(card, rules.GetCardScore(card, contract)).Size(100, 146).Scaled(rows > 1 ? 1.12f : 1))
                    .Do(cell => Place(cell.RectTransform!, i, rows))),
        ]).Fill(14, 7, 14, 42)).Layout(height: 195);

    static void Place(RectTransform cell, int index, int rows)
    {
        var columns = 8 / rows;
        var (row, column) = Math.DivRem(index, columns);
        cell.AnchorMin = new Vector2((float)column / columns, 1 - (row + 1f) / rows);
        cell.AnchorMax = new Vector2((column + 1f) / columns, 1 - (float)row / rows);
    }

    static Element Value(Card card, int points) => Area(
        Area(Around("ui/shadow-card", 0.3f, 0.7f), Picture(CardPictures.KeyOf(card.Id)).Fill()).Size(77, 108).At(new Vector2(0.5f, 1), 0, -54),
        Text(points.ToString(), 28, weight: FontWeight.ExtraBold).Bottom(34, 2));
}
