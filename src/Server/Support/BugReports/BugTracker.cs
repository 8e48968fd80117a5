using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Harbinet.Server.Accounts;
using Harbinet.Support.BugReport;

namespace Harbinet.Server.Support;

/// <summary>
/// Takes developers' bug reports, as tasks and as pages, into one list. Their games repeat a request until it is answered, and give
/// up only what is refused with status 400: that is for what can never succeed, and for nothing else.
/// </summary>
sealed class BugTracker : Feature
{
    const int MostFiles = 7;
    const int MostInADay = 500;

    /// <summary>How much a form has around its file at most.</summary>
    const int FormLength = 64 << 10;

    FileStore Files => Server.Feature<FileStore>();

    public void Delete(long bug)
    {
        foreach (var file in Server.Database.Query<string>(
            $"select file from bug_files where bug in (select number from bugs where number = {bug} or page = {bug})"))
            Files.Drop(file);
        Server.Database.Execute($"delete from bugs where number = {bug} or page = {bug}");
    }

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("bugs", """
            create table bugs(number integer primary key autoincrement, account text not null references accounts on delete cascade, at integer not null,
                request blob not null, title text not null, details text not null, page integer, unique(account, request));
            create index bugs_by_page on bugs(page);
            create table bug_files(file text primary key references files on delete cascade, bug integer not null references bugs on delete cascade,
                name text not null, hash blob not null, unique(bug, hash)) without rowid;
            """);
        setup.Web("POST", BugAddress.Tasks, visit => WebReply.Json(CreateTask(Developer(visit), visit)));
        setup.Web("POST", string.Format(BugAddress.AddToSection, "{section}"), visit => WebReply.Json(Place(Developer(visit), visit)));
        setup.File("POST", string.Format(BugAddress.Attachments, "{task}"), (visit, length) => Attach(Developer(visit), visit, length));
        setup.Web("POST", BugAddress.Pages, visit => WebReply.Json(CreatePage(Developer(visit), visit)));
        setup.Web("PATCH", BugAddress.Pages + "/{page}", visit => WebReply.Json(Join(Developer(visit), visit)));
    }

    static string LinkTo(long bug) => $"/bugs/{bug}";

    Caller Developer(WebVisit visit)
    {
        var account = Server.Feature<Sessions>().AccountOf(visit.Call.BearerToken, Server.Now)
            ?? throw new CallFailed("The login is unknown or has expired.", CallFailure.Unauthorized);
        return Server.Player(account) is { IsDeveloper: true } developer
            ? developer
            : throw new CallFailed("Bug reports are for developers only.", CallFailure.Forbidden);
    }

    AsanaCreateTaskResponse CreateTask(Caller developer, WebVisit visit)
    {
        var number = Create(developer, visit, BugText.OfTask);
        return new() { data = new() { gid = $"{number}", permalink_url = LinkTo(number) } };
    }

    NotionCreatePageResponse CreatePage(Caller developer, WebVisit visit)
    {
        var number = Create(developer, visit, BugText.OfPage);
        return new() { id = $"{number}", url = LinkTo(number) };
    }

    long Create(Caller developer, WebVisit visit, Func<JsonNode, (string Title, string Details)> read)
    {
        var request = SHA256.HashData(Encoding.UTF8.GetBytes($"{visit.Call.Path}\n{visit.Call.Text}"));
        if (Server.Database.First<long>($"select number from bugs where account = {developer.Id} and request = {request}")
            is > 0 and var known)
            return known;
        if (Server.Database.First<long>($"select count(*) from bugs where account = {developer.Id} and at > {developer.Now.AddDays(-1)}")
            >= MostInADay)
            throw new CallFailed($"At most {MostInADay} reports a day.", CallFailure.TooMany);
        var (title, details) = read(BugText.Parse(visit.Call.Text));
        Server.Database.Execute($"insert into bugs(account, at, request, title, details) values({developer.Id}, {developer.Now}, {request}, {title}, {details})");
        var number = Server.Database.First<long>($"select last_insert_rowid()");
        Server.Log.Notice($"{developer.Name} has reported a bug: see {StartCommand.Serve} bug {number}");
        return number;
    }

    object Place(Caller developer, WebVisit visit)
    {
        if (!AsanaParams.Section().options.ContainsValue(visit.Values["section"]))
            throw new CallFailed("There is no such section.");
        OwnBug(developer, BugText.Guard(() => (string)BugText.Parse(visit.Call.Text)["data"]!["task"]!));
        return new { data = new { } };
    }

    FilePermit Attach(Caller developer, WebVisit visit, long length)
    {
        var bug = OwnBug(developer, visit.Values["task"]);
        if (length > BugAddress.LargestFile + FormLength)
            throw new CallFailed($"A file has at most {BugAddress.LargestFile >> 20} MB.");
        var owner = developer.Id;
        return new(Files.Begin(developer, length), file =>
        {
            if (Server.Database.First<string>($"select file from bug_files where bug = {bug} and hash = {file.Hash}") is { } known)
            {
                Files.Drop(file.Id);
                return Answer(known);
            }

            OwnBug(Server.Player(owner), $"{bug}");
            if (Server.Database.First<long>($"select count(*) from bug_files where bug = {bug}") >= MostFiles)
                throw new CallFailed($"A report has at most {MostFiles} files.");
            Server.Database.Execute($"insert into bug_files values({file.Id}, {bug}, {Path.GetFileName(file.Name)}, {file.Hash})");
            return Answer(file.Id);
        })
        { Largest = BugAddress.LargestFile, FormField = BugAddress.FileField };

        static WebReply Answer(string id) => WebReply.Json(new { data = new { gid = id } });
    }

    /// <summary>A page's files are those of a task, which the page is told of last.</summary>
    object Join(Caller developer, WebVisit visit)
    {
        var page = OwnBug(developer, visit.Values["page"]);
        var link =
            BugText.Guard(() => (string)BugText.Parse(visit.Call.Text)["properties"]!["Logs link"]!["files"]![0]!["external"]!["url"]!);
        var task = OwnBug(developer, link[(link.LastIndexOf('/') + 1)..]);
        if (task != page)
            Server.Database.Execute($"update bugs set page = {page} where number = {task}");
        return new { id = $"{page}", url = LinkTo(page) };
    }

    /// <exception cref="CallFailed">This developer has reported no such bug, and never will have.</exception>
    long OwnBug(Caller developer, string id) =>
        long.TryParse(id, out var number)
        && Server.Database.First<long>($"select 1 from bugs where number = {number} and account = {developer.Id}") == 1
            ? number : throw new CallFailed("There is no such report.");
}
