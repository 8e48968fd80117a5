namespace Zivazo;

/// <summary>The running tournaments.</summary>
public class MultiTournamentManager
{
    public virtual TournamentManager? GetTournamentById(string id) => null;
}

/// <summary>One tournament of the player.</summary>
public class TournamentManager
{
    /// <param name="callback">Called once the result is recorded; never when it could not be.</param>
    public virtual void MatchResult(bool won, Action? callback = null) => callback?.Invoke();
}
