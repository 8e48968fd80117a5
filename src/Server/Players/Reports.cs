using Harbinet.Players;

namespace Harbinet.Server.Players;

/// <summary>Keeps what players report about each other, for those who moderate.</summary>
sealed class Reports : Feature
{
    const int MostInADay = 20;

    protected internal override void SetUp(Setup setup) => setup.Tables("reports", """
        create table reports(
            reporter text not null references accounts on delete cascade, reported text not null references accounts on delete cascade,
            reason text not null, at integer not null);
        create index reports_by_reporter on reports(reporter, at);
        create index reports_by_reported on reports(reported);
        """);

    [Call("Ban_ReportUser")]
    ReportResponse Report(Caller player, ReportRequest request)
    {
        if (ReportRequest.TypeOf(request.reason) is not { } reason || request.reportedId == player.Id || Server.FindPlayer(request.reportedId) is null)
            return Refused("report_not_possible");
        var today = Server.Database.Query<string>($"select reported from reports where reporter = {player.Id} and at > {player.Now.AddDays(-1)}");
        if (today.Contains(request.reportedId))
            return Refused("report_already_sent");
        if (today.Count >= MostInADay)
            return Refused("report_too_many");
        Server.Database.Execute($"insert into reports values({player.Id}, {request.reportedId}, {reason.ToString()}, {player.Now})");
        return new() { result = true };
    }

    static ReportResponse Refused(string textKey) => new() { reasonLocId = textKey };
}
