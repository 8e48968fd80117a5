using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Tournament;

namespace ZivazoV2;

/// <summary>
/// What the end of a match means to everything around the card game: one method for each feature. A feature that fails
/// keeps no other from its share.
/// </summary>
sealed class MatchEndEvents(MatchConfig matchConfig, RuzuraDeze? user, IAnalytics analytics, TournamentManager? tournament, bool won)
{
    bool isRecorded;

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    MatchType MatchType => matchConfig.matchType;

    /// <summary>At once, with the prize that was promised.</summary>
    public void ReportVictory(CleanMatchPrize prize) =>
        RunAll(() => CountForClubChest(prize), CountForDuels, () => StoreIngredients(prize), CountForSuperTable);

    /// <summary>When the server has answered, with the prize that it has granted.</summary>
    public void ReportPrize(CleanMatchPrize prize) => RunAll(
        () => ReportAdventure(prize), RecordTournamentResult, ContinueFireEvent, ReloadClubChest,
        ReloadMonthlyPass, ReloadSuperTable, () => CountForRace(prize), () => ReportRaceIngredient(prize));

    /// <summary>Where the end is heard of long after the match: what was fetched meanwhile doesn't know of it.</summary>
    public static async Task CatchUp()
    {
        var (adventure, pass) = (ServiceLocator.AdventureDataGetter, ServiceLocator.MonthlyPassDataGetter);
        ServiceLocator.SuperTableDataGetter.SetDataDirty();
        var request = new PlayerData_GetModulesDataEventDataInput { moduleInfos = [adventure.ModuleInfo, pass.ModuleInfo] };
        // Not as a call of a screen: if the line fails again, that would lead the player home.
        var answer = await Services.Get<ISorvelClient>()
            .RpcAsync<PlayerData_GetModulesDataEventDataOutput>(request.EventName, request.Json);
        adventure.DataConverter(answer);
        pass.DataConverter(answer);
    }

    static void RunAll(params ReadOnlySpan<Action> features)
    {
        foreach (var feature in features)
            ExceptionHandler.Guard(feature);
    }

    /// <summary>The result shows the new total before the server tells it.</summary>
    void CountForClubChest(CleanMatchPrize prize)
    {
        ServiceLocator.ClubManager.clubData?.CountVictory((int)prize.ClubChestPoints);
        if (user is not { IsInClub: true } || MatchType == MatchType.CLUB_WAR
            || (MatchType == MatchType.DUEL && !ServiceLocator.DuelsDataGetter.DoesVictoryCount))
            return;
        analytics.SendEvent(
            SpecialeventProgress.GetWith(
                1, $"clubchest_{user.MyClub.id}_{DateTimeUtils.ConvertDateToString(Now, "yyyy-MM-dd")}", EventType("club_chest")),
            MatchType == MatchType.DUEL ? Feature.Duels : Feature.Club);
    }

    void CountForDuels()
    {
        var duels = ServiceLocator.DuelsDataGetter;
        if (MatchType != MatchType.DUEL || !duels.DoesVictoryCount || duels.CurrentPhase is not { } phase)
            return;
        var id = $"duels_{DateTimeUtils.ConvertDateToString(phase.Start, "yyyy-MM-ddTHH:mm:ss.sssZ")}";
        var type = EventType("duels");
        analytics.SendEvent(SpecialeventProgress.GetWith(1, id, type), Feature.Duels);
        if (duels.VictoriesCounted == duels.Config!.maxContributingMatches - 1)
            analytics.SendEvent(SpecialeventComplete.GetWith(11, id, type), Feature.Duels);
    }

    static void StoreIngredients(CleanMatchPrize prize)
    {
        if (prize.Ingredients is not { Length: > 0 } ingredients)
            return;
        Harbinet.Engine.Log.Info($"{new FoodPalaceMatchPrize { ingredients = Array.ConvertAll(ingredients, static it => new FoodPalaceIngredientPrize(it.id, (int)it.amount)) }}");
        var pantry = ServiceLocator.FoodPalaceManager;
        pantry.AddIngredients(ingredients.GroupBy(ingredient => ingredient.id)
            .ToDictionary(group => group.Key, group => group.Sum(ingredient => ingredient.amount)));
        pantry.PrepareData();
    }

    void CountForSuperTable()
    {
        if (MatchType != MatchType.SUPERV2)
            return;
        var table = ServiceLocator.SuperTableDataGetter;
        analytics.SendEvent(
            SpecialeventProgress.GetWith(table.Points + 1, $"supertable_{table.CurrentMode.ToLowerInvariant()}", EventType("super_table")),
            Feature.SuperTable);
    }

    void ReloadClubChest()
    {
        if (user is { IsInClub: true })
            ServiceLocator.ClubManager.LoadChest().Forget();
    }

    void ReloadSuperTable()
    {
        if (won && MatchType == MatchType.SUPERV2)
            ServiceLocator.SuperTableDataGetter.SetDataDirty();
    }

    void ReportAdventure(CleanMatchPrize prize)
    {
        if (prize.AdventureScore > 0 && MatchType == MatchType.ADVENTURE)
            ServiceLocator.AdventureDataGetter.SendProgressAnalytics(prize.AdventureScore);
    }

    /// <summary>Once, however late the prize comes.</summary>
    public void RecordTournamentResult()
    {
        if (MatchType == MatchType.TOURNAMENT && !isRecorded)
            tournament?.MatchResult(won);
        isRecorded = true;
    }

    /// <summary>Victories in a row on ordinary tables.</summary>
    void ContinueFireEvent()
    {
        if (won && MatchType == MatchType.NORMAL && ServiceLocator.ShortEventDataGetter.RunningFire is not null && user is not null)
            analytics.SendEvent(
                SpecialeventContinue.GetWith(user.CoinsEventWinStreak, "fire_event", special_event_type: EventType("coins_event")));
    }

    static void ReloadMonthlyPass()
    {
        if (ServiceLocator.MonthlyPassDataGetter.NeedsReload)
            ServiceLocator.MonthlyPassDataGetter.ProgressUpdate();
    }

    /// <summary>The horse may have reached a goal, which the home tells of before the race is loaded again.</summary>
    static void CountForRace(CleanMatchPrize prize) => ServiceLocator.HorseRaceGoalsDataGetter.AddTemporaryScore((int)prize.RaceIngredient);

    /// <summary>An ingredient for the horses of the player's club.</summary>
    void ReportRaceIngredient(CleanMatchPrize prize)
    {
        const int dateLength = 10;
        if (prize.RaceIngredient < 1 || user?.HorseRaceSlot is not { Length: >= dateLength } slot)
            return;
        analytics.SendEvent(MetagameTransaction.GetWith(
            ServiceLocator.RaceManager.KnownIngredient,
            prize.RaceIngredient,
            $"week_{slot[..dateLength]}",
            "reindeer_competition",
            $"{user.UserId}_{DateTimeUtils.ConvertDateToString(Now, "yyyyMMddHHmmssfff")}"));
    }

    static string EventType(string eventId) => DateTimeUtils.DateToSpecialEventAnalytic(eventId, Now);
}
