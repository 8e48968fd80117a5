using Harbinet.Competition;

namespace Harbinet.Tournament;

public static class TournamentConfigArrayExtension
{
    public static TournamentConfig? Get(this TournamentConfig[] all, string id) => Array.Find(all, it => it._id == id);

    public static ITournamentConfig? GetTournament(this TournamentConfig[] all, string id) => all.Get(id);

    public static IEnumerator<ITournamentConfig> GetEnumerator(this TournamentConfig[] all) =>
        ((IEnumerable<ITournamentConfig>)all).GetEnumerator();

    public static bool TimeMachineType(this TournamentConfig[] all) =>
        Array.Exists(all, static it => it.type.Equals(TournamentData.TimeMachine, StringComparison.OrdinalIgnoreCase));

    public static bool IsTimeMachineActive(this TournamentConfig[] all) =>
        Array.Exists(all, static it => it.IsActive() && it.IsTimeMachine());

    public static bool IsTimeMachineVisible(this TournamentConfig[] all) =>
        Array.Exists(all, static it => it.IsVisible() && it.IsTimeMachine());

    /// <summary>Of those that are announced, the last; a time machine comes first.</summary>
    public static TournamentConfig? GetFirstVisibleTournament(this TournamentConfig[] all)
    {
        var onlyMachines = all.IsTimeMachineVisible();
        return all.Where(it => !it.IsActive() && it.IsVisible() && (!onlyMachines || it.IsTimeMachine()))
            .MaxBy(static it => it.Visibility.From);
    }
}
