using Harbinet.Server.Accounts;
using Harbinet.Server.Analytics;
using Harbinet.Support;

namespace Harbinet.Server.Support;

/// <summary>The players' conversations with whoever runs the server.</summary>
public sealed class HelpDesk : Feature
{
    const int MostKept = 500;
    const int PageSize = 50;
    const int MostInADay = 30;

    /// <summary>A game whose answer got lost sends its message again.</summary>
    static readonly TimeSpan RepeatTime = TimeSpan.FromSeconds(10);

    Pictures Pictures => Server.Feature<Pictures>();

    /// <summary>The id that stands in the conversation's address. Whoever has moved here keeps the one from the earlier server.</summary>
    internal static string IdOf(Caller player) => player.Data.Text(Migration.EarlierId) is { Length: > 0 } legacy ? legacy : player.Id;

    /// <summary>Adds an answer.</summary>
    public void Answer(Caller player, string text, string link, string picture)
    {
        Server.Database.Execute(
            $"insert into help_tickets values({player.Id}, 0, 1, 0) on conflict do update set unread = unread + 1, waiting = 0");
        Store(player, new MessageData(text, "", Shown(picture)) { url = link, from_op = true });
    }

    /// <returns>Whether it was open.</returns>
    public bool Close(Caller player) =>
        Server.Database.Execute($"update help_tickets set is_open = 0, waiting = 0 where account = {player.Id} and is_open = 1") > 0;

    public List<MessageData> MessagesOf(Caller player, long after = 0, int most = MostKept) =>
    [
        .. Server.Database.Query<(long Number, long At, long FromOperator, string Text, string Url, string Version, string System, string Picture)>($"""
            select number, at, from_operator, text, url, version, system, picture from help_messages
            where account = {player.Id} and number > {after} order by number limit {most}
            """).Select(static row => new MessageData(row.Text, row.Version, Shown(row.Picture))
        {
            id = $"{row.Number}", date = new DateTime(row.At, DateTimeKind.Utc).ToString("O"),
            url = row.Url, osname = row.System, from_op = row.FromOperator == 1,
        }),
    ];

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("help desk", """
            create table help_tickets(account text primary key references accounts on delete cascade, is_open integer not null,
                unread integer not null, waiting integer not null) without rowid;
            create index open_help_tickets on help_tickets(waiting) where is_open = 1;
            create table help_messages(account text not null references accounts on delete cascade, number integer not null, at integer not null,
                from_operator integer not null, text text not null, url text not null, version text not null, system text not null,
                picture text not null, primary key(account, number)) without rowid;
            """);
        var (status, messages) = (AddressOf(HelpDeskAddress.Status), AddressOf(HelpDeskAddress.Messages));
        setup.Web("GET", status, visit => WebReply.Json(StatusOf(Visitor(visit))));
        setup.Web("GET", messages, visit => WebReply.Json(Page(Visitor(visit), visit)));
        setup.Web("POST", messages, visit => WebReply.Json(Take(Visitor(visit), visit.Body<MessageSendData>())));
        if (Server.Settings.isAttended)
            setup.Feature<RemotePopups>().Withheld.Add("HelpDesk_TooManyMessages");

        static string AddressOf(string pattern) => string.Format(pattern, HelpDeskAddress.Base, "{key}", "{id}");
    }

    static MessageAttachment[] Shown(string picture) => picture == "" ? [] : [new() { type = "image", url = picture }];

    Caller Visitor(WebVisit visit)
    {
        visit.CheckProject(Server.Settings);
        var login = visit.Call.Headers.GetValueOrDefault("Authorization", "");
        var account = login.StartsWith(HelpDeskAddress.Scheme, StringComparison.Ordinal)
            ? Server.Feature<Sessions>().AccountOf(login[HelpDeskAddress.Scheme.Length..], Server.Now) : null;
        var player = Server.Player(account ?? throw new CallFailed("The login is unknown or has expired.", CallFailure.Unauthorized));
        return visit.Values["id"] == IdOf(player)
            ? player
            : throw new CallFailed("This is somebody else's conversation.", CallFailure.Forbidden);
    }

    StatusResponse StatusOf(Caller player)
    {
        var (isOpen, unread) = Server.Database.Query<(long IsOpen, long Unread)>(
            $"select is_open, unread from help_tickets where account = {player.Id}").FirstOrDefault();
        return new() { unread = (int)unread, Open = isOpen == 1 };
    }

    GetMessagesResponse Page(Caller player, WebVisit visit)
    {
        _ = long.TryParse(visit.Call.Query("after"), out var after);
        var page = MessagesOf(player, after, PageSize + 1);
        var isLast = page.Count <= PageSize;
        // No call says that the player has read them: asking for the last page does.
        if (isLast && StatusOf(player).unread > 0)
            Server.Database.Execute($"update help_tickets set unread = 0 where account = {player.Id}");
        return new()
        {
            data = [.. page.Take(PageSize)],
            pagination = new() { next = isLast ? "" : $"{visit.Call.Path}?after={page[PageSize - 1].id}" },
        };
    }

    MessageData Take(Caller player, MessageSendData sent)
    {
        player.RefuseIfBannedFrom(BanType.HelpDeskMuted);
        var picture = sent.attachments.FirstOrDefault()?.url ?? "";
        if (sent.attachments.Length > 1 || (string.IsNullOrWhiteSpace(sent.message) && picture == ""))
            throw new CallFailed("A message needs a text or one picture.");
        if (Server.Database.First<long>($"""
            select number from help_messages where account = {player.Id} and from_operator = 0 and at > {player.Now - RepeatTime}
                and text = {sent.message} and picture = {picture} order by number desc
            """) is > 0 and var repeated)
            return MessagesOf(player, repeated - 1, 1)[0];
        if (Server.Database.First<long>($"""
            select count(*) from help_messages where account = {player.Id} and from_operator = 0 and at > {player.Now.AddDays(-1)}
            """) >= MostInADay)
            throw new CallFailed($"At most {MostInADay} messages a day.", CallFailure.TooMany);
        if (picture != "" && !Pictures.Use(player, picture))
            throw new CallFailed("This account has not uploaded that picture.", CallFailure.Forbidden);

        // Most messages find their conversation open and waiting, and so need no second row.
        if (Server.Database.First<long>($"select waiting from help_tickets where account = {player.Id} and is_open = 1") == 0)
            Server.Database.Execute($"""
                insert into help_tickets values({player.Id}, 1, 0, {player.Now}) on conflict do update set is_open = 1, waiting = excluded.waiting
                """);
        var stored = Store(player, new(sent.message, sent.appv, sent.attachments) { osname = sent.osname });
        Server.Log.Notice($"{player.Name} has written to the help desk: see {StartCommand.Serve} chat {player.Id}");
        return stored;
    }

    MessageData Store(Caller player, MessageData message)
    {
        var number = Server.Database.First<long>($"select number from help_messages where account = {player.Id} order by number desc") + 1;
        (message.id, message.date) = ($"{number}", player.Now.ToString("O"));
        Server.Database.Execute($"""
            insert into help_messages values({player.Id}, {number}, {player.Now}, {message.from_op}, {message.message}, {message.url}, {message.appv},
                {message.osname}, {message.attachments.FirstOrDefault()?.url ?? ""})
            """);
        if (number > MostKept)
            ForgetUpTo(player, number - MostKept);
        return message;
    }

    void ForgetUpTo(Caller player, long last)
    {
        foreach (var picture in Server.Database.Query<string>(
            $"select picture from help_messages where account = {player.Id} and number <= {last} and picture != ''"))
            Pictures.Forget(picture);
        Server.Database.Execute($"delete from help_messages where account = {player.Id} and number <= {last}");
    }
}
