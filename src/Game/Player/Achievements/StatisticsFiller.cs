using System.Collections;
using System.Globalization;
using static Harbinet.Engine.TextAlignment;

namespace Harbinet.Players;

/// <summary>Lists a player's feats of this month, and the counts of all time.</summary>
public sealed class StatisticsFiller : Component
{
    public Transform content = null!;

    public void StartFillStatistics(RuzuraDeze user, Action? callback = null) => StartRoutine(FillStatistics(user, callback));

    protected override void OnDisable() => content.Clear();

    IEnumerator FillStatistics(RuzuraDeze user, Action? callback)
    {
        var (month, total) = (user.Statistics.Monthly, user.Statistics.Total);
        var language = CultureInfo.GetCultureInfo(ServiceLocator.PhraseLocalization.TwoLetterISOLanguageName);
        content.Clear();
        content.Build(
            // The server's month, which is that of universal time.
            Heading(language.DateTimeFormat.GetMonthName(ServiceLocator.NowProvider.UtcNow.Month)),
            Row("ZIVAZO", month.Rezivazos),
            Row("CAPOT", month.Capots),
            Row("declarationsWon".GetLocalization(), month.Declarations),
            Row("won_game_attack".GetLocalization(), month.GameWonAttack),
            Row("won_game_defense".GetLocalization(), month.GameWonDefense),
            Row("deal_last_trick".GetLocalization(), month.DixDeDers),
            Heading("stats_all_time".GetLocalization()),
            Row("played_match".GetLocalization(), total.MatchesPlayed),
            Row("won_match".GetLocalization(), total.MatchesWon),
            Row("max_coins".GetLocalization(), total.MaxCoins));
        yield return null;
        callback?.Invoke();
    }

    static Element Heading(string text) =>
        Area(WhiteText(text.ToUpperInvariant(), 26, align: CapitalLeft, color: Theme.Sun).Fill(8)).Layout(height: 44);

    static Element Row(string label, long value) => ProfilePages.DarkWell(
        WhiteText(label, 26, FontWeight.Bold, CapitalLeft, Theme.Mist).Fill(24, 0, 150),
        WhiteText(CoreEngineFormatter.FormatNumber(value), 30, align: CapitalRight).Named("value").Fill(300, 0, 24))
        .Layout(height: 54).Named(label);
}
