using Harbinet.AccountDeletion;

namespace Harbinet.Robots;

/// <summary>Leaves, for a while or for good.</summary>
static class Absence
{
    public static IEnumerable<Func<bool>> GoAway(Guest guest)
    {
        guest.Robot.Leave();
        yield return guest.After(guest.Chance.Next(5, 120));
        guest.Robot.ComeBack();
        yield return guest.Ask("openapp");
    }

    /// <summary>Most change their minds.</summary>
    public static IEnumerable<Func<bool>> DeleteTheAccount(Guest guest)
    {
        var request = guest.Robot.Start(AccountDeletionCall.Request, new { reason = nameof(DeletionReason.StopPlaying), other = "" });
        yield return Guest.Answer(request);
        if (!request.Succeeded)
            yield break;
        yield return guest.After(guest.Chance.Next(30));
        if (guest.Chance.Next(10) == 0)
            guest.LeaveForGood();
        else
            yield return guest.Ask(AccountDeletionCall.Cancel);
    }
}
