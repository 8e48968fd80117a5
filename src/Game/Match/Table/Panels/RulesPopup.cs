using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace ZivazoV2;

/// <summary>How to play one of the two modes, on four pages: everything that the table can show has its line.</summary>
public static class RulesPopup
{
    const float Gap = 12;
    const float ControlWidth = 896;

    static readonly string[] Pages = ["rules_page_play", "rules_page_bids", "rules_page_points", "rules_page_cards"];

    static PopupShape Shape => ScreenShape.IsLandscape ? new(new Vector2(1720, 940)) : PopupShape.OfHeight(1560);

    public static Popup Open(Transform layer, GameMode mode, int targetScore)
    {
        Popup popup = null!;
        SceneObject pages = null!;
        var isCoinche = mode == GameMode.Coinche;
        return popup = Popup.Open(layer, "rules", static () => Shape, PopupPanel("rules_title".GetLocalization(), Close, false,
            Choice(0, Turn, [.. Pages.Select(static key => key.GetLocalization())]).Top(82, 92).Width(ControlWidth),
            Area(Play(targetScore), Bids(isCoinche).Hidden(), Points(isCoinche).Hidden(), Cards(mode).Hidden())
                .Fill(Theme.PanelPadding, 176, Theme.PanelPadding, 196).Do(built => pages = built),
            SunButton("rules_close".GetLocalization(), Close).Named("rules-close").Bottom(112, 46).Width(ControlWidth)), Close);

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
        Element[] always =
            [Values("rules_trump", SuitType.Hearts, hearts, rules, rows), Values("rules_plain", SuitType.Spades, hearts, rules, rows)];
        return mode != GameMode.Coinche ? Page(always) : Page(
        [
            .. always,
            Values("suit_alltrump", SuitType.Diamonds, new() { Trump = SuitType.Undefined, AllTrump = true }, rules),
            Values("suit_notrump", SuitType.Clubs, new() { Trump = SuitType.Undefined, NoTrump = true }, rules),
        ]);
    }

    /// <summary>One part below the other; in two columns when the window lies across.</summary>
    static Element Page(params Element[] parts) => Area(
    [
        .. parts.Select((part, i) => part.Either(it => it.Cell(i, 1, parts.Length, Gap), it => it.Cell(i, 2, (parts.Length + 1) / 2, Gap))),
    ]);

    static Element Idea(string icon, string key, params object[] values) => Well(
        Icon(icon, 88).At(new Vector2(0, 0.5f), 72),
        Text(key.GetLocalization(values), 32, Theme.Ink, FontWeight.SemiBold, TextAlignment.MiddleLeft, wrap: true).Fill(140, 10, 22, 10));

    /// <summary>A suit from its strongest card on, with the points that the rules themselves give.</summary>
    static Element Values(string key, SuitType suit, Contract contract, IScoreCalculator rules, int rows = 1) => Well(
        Text(key.GetLocalization(), 30, Theme.Muted).Top(44, 18, 30),
        Area(
        [
            .. Enumerable.Range((int)suit * 8, 8).Select(GameUtils.GetCardById).OrderByDescending(card => rules.GetCardRank(card, contract))
                .Select((card, i) => Area(Value(card, rules.GetCardScore(card, contract)).Size(100, 146).Scaled(rows > 1 ? 1.5f : 1.1f))
                    .Cell(i, 8 / rows, rows, 0)),
        ]).Fill(14, 12, 14, 68));

    static Element Value(Card card, int points) => Area(
        Area(Around("ui/shadow-card", 0.3f, 0.7f), Picture(CardPictures.KeyOf(card.Id)).Fill())
            .Size(77, 108).At(new Vector2(0.5f, 1), 0, -54),
        Text(points.ToString(), 28, weight: FontWeight.ExtraBold).Bottom(34, 2));
}
