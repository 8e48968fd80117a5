using Harbinet.Foundation;
using Harbinet.Protocol;
using Harbinet.Support;

namespace Harbinet.Robots;

/// <summary>The account's own affairs.</summary>
static class Paperwork
{
    public static IEnumerable<Func<bool>> ChangeTheProfile(Guest guest)
    {
        yield return guest.Ask("UserName_ChangeUserName", new { name = $"Guest {guest.Chance.Next(10_000)}" });
        yield return guest.Ask("Ban_ReportUser", new { reportedId = guest.SomebodyElse, reason = "name" });
        yield return guest.Ask("Rating_Redeem");
    }

    public static IEnumerable<Func<bool>> MakeALogin(Guest guest)
    {
        var login = guest.Robot.Line.Request(WebCall.Post(LoginPath.Create,
            RecordJson.Write(new LoginRequest($"guest{guest.Chance.Next(1_000_000)}", "a right long passphrase"))));
        yield return () => login.IsCompleted;
        if (login is { IsCompletedSuccessfully: true, Result.IsSuccess: true })
            yield return guest.Ask(AccountCall.Link, new Identity(Identity.Login, RecordJson.Read<LoginGrant>(login.Result.Text).token));
    }

    public static IEnumerable<Func<bool>> AskForHelp(Guest guest)
    {
        if (guest.Robot.Session is not { } session)
            yield break;
        var question = guest.Robot.Line.Request(WebCall.Post(
            $"/helpdesk/zivazo/{guest.Robot.Id}/messages", RecordJson.Write(new MessageSendData("Where are my coins?", "1", null)))
            .With("Authorization", HelpDeskAddress.Scheme + session.token));
        yield return () => question.IsCompleted;
    }
}
