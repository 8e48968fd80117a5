using System.Globalization;

namespace Harbinet.Server.Support;

/// <summary>Shows the reported bugs to whoever runs the server.</summary>
sealed class BugCommands : Feature
{
    const int MostListed = 100;
    const int MostLines = 400;

    protected internal override void SetUp(Setup setup)
    {
        setup.Command("bugs", "", "the bugs that developers have reported, the latest first", List);
        setup.Command("bug", "N [--delete]", "one of them, with its files and what the server noted at that time; or deletes it", Show);
    }

    string List(CommandLine line)
    {
        line.End();
        var bugs = Server.Database.Query<(long Number, string Account, long At, string Title, long Files)>($"""
            select number, account, at, title, (select count(*) from bug_files join bugs task on task.number = bug where bug = bugs.number or task.page = bugs.number)
            from bugs where page is null order by number desc limit {MostListed}
            """);
        return bugs.Count == 0 ? "No bug has been reported." : string.Join('\n', bugs.Select(bug =>
            $"{bug.Number,4}  {new DateTime(bug.At):yyyy-MM-dd HH:mm}  {bug.Title.ForTerminal()}  ({bug.Files} files)  by {Server.Player(bug.Account).Name}"));
    }

    string Show(CommandLine line)
    {
        var isDeleting = line.Flag("delete");
        if (!long.TryParse(line.Word(), out var number) || Server.Database.Query<(string Account, long At, string Title, string Details)>(
            $"select account, at, title, details from bugs where number = {number}") is not [var (account, at, title, details)])
            throw new CallFailed("There is no such bug: `bugs` lists them.");
        line.End();
        if (isDeleting)
        {
            Server.Feature<BugTracker>().Delete(number);
            return $"Bug {number} is deleted, and its files with it.";
        }

        var files = Server.Database.Query<(string Id, string Name)>(
            $"select file, name from bug_files where bug in (select number from bugs where number = {number} or page = {number})");
        return string.Join('\n',
        [
            $"{title.ForTerminal()}", $"{new DateTime(at):yyyy-MM-dd HH:mm}  by {Moderation.Describe(Server.Player(account))}", "", details,
            .. files.Select(file => $"{Server.Feature<FileStore>().PathOf(file.Id)}  ({file.Name.ForTerminal()})"),
            .. BugText.WindowOf(details) is { } window ? Meanwhile(account, window.From, window.To) : [],
        ]);
    }

    IEnumerable<string> Meanwhile(string account, DateTime from, DateTime to)
    {
        var (first, last) =
            (from.ToString("u", CultureInfo.InvariantCulture), to.AddMinutes(1).ToString("u", CultureInfo.InvariantCulture));
        yield return $"\nThe server's log from {first} to {last}:";
        foreach (var line in Server.ReadLog()
            .Where(line => string.CompareOrdinal(line, first) >= 0 && string.CompareOrdinal(line, last) <= 0).TakeLast(MostLines))
            yield return line.ForTerminal();
        yield return "\nThe player's balances meanwhile:";
        foreach (var (at, currency, change, reason) in Server.Database.Query<(long, string, long, string)>($"""
            select at, currency, change, reason from ledger where account = {account} and at between {from} and {to.AddMinutes(1)} order by line limit {MostLines}
            """))
            yield return $"{new DateTime(at):u}  {change:+#;-#;0} {currency}  {reason}";
    }
}
