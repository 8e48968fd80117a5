using System.Collections;

namespace ZivazoV2;

/// <summary>One thing that the table shows, with a name for the log and a time after which it is given up.</summary>
/// <param name="Steps">The showing itself; the next action starts when it ends.</param>
/// <param name="TimeOut">Seconds of game time; infinite for an action that waits for the player.</param>
public sealed record NamedAction(string Name, Func<IEnumerator> Steps, double TimeOut = NamedAction.UsualTimeOut)
{
    public const double UsualTimeOut = 20;

    /// <summary>Called when the action is given up, so that what it has put on the table can be cleared away.</summary>
    public Action? GivenUp { get; init; }
}
