namespace Zivazo;

/// <summary>The running tournaments.</summary>
public class MultiTournamentManager
{
    public bool Initialized => false;

    public virtual TournamentManager? GetTournamentById(string id) => null;

    public virtual IReadOnlyList<TournamentManager> GetTournaments(Harbinet.Zivazo.Core.DataModel.GameMode? mode = null) => [];
}

/// <summary>One tournament of the player.</summary>
public class TournamentManager
{
    /// <param name="callback">Called once the result is recorded; never when it could not be.</param>
    public virtual void MatchResult(bool won, Action? callback = null) => callback?.Invoke();

    public virtual string TitleKey => "";

    /// <summary>The player isn't in it, or no longer.</summary>
    public virtual bool NeedsSubscription => false;

    /// <param name="callback">Follows a success only.</param>
    public virtual void Subscribe(Action? callback) => callback?.Invoke();

    /// <summary>Notes that a result is to come.</summary>
    public virtual void StartMatch() { }

    public virtual string GetTournamentGraphScene() => "TournamentGraphPanel";
}

public sealed record TournamentSceneContext(string? tournamentId) : ISceneContext;
