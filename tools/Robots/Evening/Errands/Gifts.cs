using Harbinet.Competition;
using Harbinet.Events;
using Harbinet.Foundation;

namespace Harbinet.Robots;

/// <summary>Prizes that were earned, and some that weren't.</summary>
static class Gifts
{
    public static IEnumerable<Func<bool>> CollectMissions(Guest guest)
    {
        if (guest.Robot.Data.GetValueOrDefault("missions") is not { Length: > 2 } json
            || RecordJson.Read<UserMissionData>(json) is not { normalMissions: { Length: > 0 } missions } data)
            yield break;
        foreach (var mission in missions)
            yield return guest.Ask("Mission_Redeem", new { missionID = mission.id });
        if (data.starMission is { } star)
            yield return guest.Ask("Mission_RedeemStar", new { missionID = star.id });
        yield return guest.Ask("Mission_RedeemChest");
        if (guest.Chance.Next(2) == 0)
            foreach (var wait in Shopping.Watch(guest, "DefaultRewardedVideo"))
                yield return wait;
        yield return guest.Ask("Mission_Change", new { missionID = guest.OneOf(missions).id });
    }

    public static IEnumerable<Func<bool>> TakeWhatLiesReady(Guest guest)
    {
        yield return guest.Ask("MonthlyPass_RedeemPrize", new { prizeIndex = guest.Chance.Next(4), isFreePass = true });
        yield return guest.Ask("MonthlyPass_RedeemAll");
        yield return guest.Ask("MonthlyPass_ResetMonthlyCoins");
        yield return guest.Ask("Coupon_Update");
        yield return guest.Ask("SuperTable_Redeem", new { mode = "Zivazo", index = 0 });
        yield return guest.Ask("TimeTable_Redeem", new { shortCode = "TIMED_BOT_ZIVAZO" });
        yield return guest.Ask("Bankrupt_RedeemFree");
        yield return guest.Ask("FreeGift_Redeem", new { giftReason = "welcome", giftVgId = "welcomeGift" });
    }

    /// <summary>The week's championship, from the group to its prize.</summary>
    public static IEnumerable<Func<bool>> Compete(Guest guest)
    {
        var state = guest.Robot.Start("UserLeagues_SetMatchmaking");
        yield return Guest.Answer(state);
        if (state.Succeeded && state.Answer<UserGradeChampionshipData>().matchmakingParams is { leaderboardId.Length: > 0 } invitation)
            yield return guest.Ask("AsyncMatchmaking_JoinEvent", new { invitation.leaderboardId });
        yield return guest.Ask("UserLeagues_Continue");
        yield return guest.Ask("UserLeagues_FetchGlobalLeaderboard");
        yield return guest.Ask("Leaderboard_GetPositions");
    }
}
