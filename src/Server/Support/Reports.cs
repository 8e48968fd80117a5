using Harbinet.Players;

namespace Harbinet.Server.Support;

/// <summary>Keeps what players report about each other, for those who moderate.</summary>
sealed class Reports : Feature
{
    const int MostInADay = 20;

    const int MostListed = 100;

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("reports", """
            create table reports(
                reporter text not null references accounts on delete cascade, reported text not null references accounts on delete cascade,
                reason text not null, at integer not null);
            create index reports_by_reporter on reports(reporter, at);
            create index reports_by_reported on reports(reported);
            """);
        setup.Command("reports", "[PLAYER]", "the reported players, those with the most different reporters first; or one's reports", List);
    }

    string List(CommandLine line) => line.TryPlayer() is { } player ? About(player) : All();

    string All()
    {
        var reported = Server.Database.Query<(string Id, long Reporters, long Reports)>($"""
            select reported, count(distinct reporter) as reporters, count(*) from reports
            group by reported order by reporters desc, max(at) desc limit {MostListed}
            """);
        return reported.Count == 0
            ? "Nobody has been reported."
            : string.Join('\n', reported.Select(entry =>
                $"reports: {entry.Reports}, from players: {entry.Reporters}  {Moderation.Describe(Server.Player(entry.Id))}"));
    }

    string About(Caller player)
    {
        var reports = Server.Database.Query<(string Reporter, string Reason, long At)>(
            $"select reporter, reason, at from reports where reported = {player.Id} order by at desc limit {MostListed}");
        return string.Join('\n', [Moderation.Describe(player), .. reports.Select(report =>
            $"{new DateTime(report.At):yyyy-MM-dd HH:mm}  {report.Reason}  by {Moderation.Describe(Server.Player(report.Reporter))}")]);
    }

    [Call("Ban_ReportUser")]
    ReportResponse Report(Caller player, ReportRequest request)
    {
        if (ReportRequest.TypeOf(request.Reason) is not { } reason || request.ReportedId == player.Id
            || Server.FindPlayer(request.ReportedId) is null)
            return Refused("report_not_possible");
        var today = Server.Database.Query<string>(
            $"select reported from reports where reporter = {player.Id} and at > {player.Now.AddDays(-1)}");
        if (today.Contains(request.ReportedId))
            return Refused("report_already_sent");
        if (today.Count >= MostInADay)
            return Refused("report_too_many");
        Server.Database.Execute($"insert into reports values({player.Id}, {request.ReportedId}, {reason.ToString()}, {player.Now})");
        Server.Log.Notice($"{player.Name} has reported {Server.Player(request.ReportedId).Name}: see {StartCommand.Serve} reports");
        return new() { Success = true };
    }

    static ReportResponse Refused(string textKey) => new() { ReasonLocId = textKey };
}
