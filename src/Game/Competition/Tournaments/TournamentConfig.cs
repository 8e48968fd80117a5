using Harbinet.Competition;
using Zivazo;

namespace Harbinet.Tournament;

/// <summary>A tournament's settings as a part of the remote configuration. Our server tells them with the player's standing instead.</summary>
[ConfigType("tournaments")]
public sealed class TournamentConfig : ConfigObject, ITournamentConfig
{
    public string _id = "";
    public string trophyId = "";
    public string groupId = "";
    public string tableShortCode = "";
    public string bundleName = "";
    public int teams;
    public int tournamentCost;
    public string titleKey = "";
    public string tournamentReward = "";
    public int stars;
    public int canPlayWithFriends;
    public string type = "";
    public string trophyChangeVG = "";
    public string cumulativePrize = "";
    public bool canBuyCoupon;

    [Foundation.Stored] public TimeWindow? TimeWindow { get; set; }

    public string Id => _id;
    public string TrophyId { get => trophyId; set => trophyId = value; }
    public string TableShortCode => tableShortCode;
    public string TitleKey => titleKey;
    public string BundleName => bundleName;
    public string TournamentReward => tournamentReward;
    public string Type => type;
    public int Players => teams;
    public int Cost => tournamentCost;
    public int Stars => stars;
    public string CumulativePrize => cumulativePrize;
    public string TrophyChangeVG => trophyChangeVG;
    public bool CanBuyCoupon => canBuyCoupon;
    public bool InvitesFriends => canPlayWithFriends != 0;
}

public static class TournamentConfigArrayExtension
{
    public static TournamentConfig? Get(this TournamentConfig[] all, string id) => Array.Find(all, it => it._id == id);

    public static ITournamentConfig? GetTournament(this TournamentConfig[] all, string id) => all.Get(id);

    public static IEnumerator<ITournamentConfig> GetEnumerator(this TournamentConfig[] all) => ((IEnumerable<ITournamentConfig>)all).GetEnumerator();

    public static bool TimeMachineType(this TournamentConfig[] all) =>
        Array.Exists(all, static it => it.type.Equals(TournamentData.TimeMachine, StringComparison.OrdinalIgnoreCase));

    public static bool IsTimeMachineActive(this TournamentConfig[] all) => Array.Exists(all, static it => it.IsActive() && it.IsTimeMachine());

    public static bool IsTimeMachineVisible(this TournamentConfig[] all) => Array.Exists(all, static it => it.IsVisible() && it.IsTimeMachine());

    /// <summary>Of those that are announced, the last; a time machine comes first.</summary>
    public static TournamentConfig? GetFirstVisibleTournament(this TournamentConfig[] all)
    {
        var onlyMachines = all.IsTimeMachineVisible();
        return all.Where(it => !it.IsActive() && it.IsVisible() && (!onlyMachines || it.IsTimeMachine())).MaxBy(static it => it.Visibility.From);
    }
}
