using Harbinet.Protocol.Social;

namespace Harbinet.Server.Social;

/// <summary>
/// The chats: of two friends, and of a club. Whoever may read one hears it on every socket, joined or not, since a game joins
/// again only when it is looked at. The right is asked for each time, so a channel's id opens nothing by itself.
/// </summary>
sealed class Channels : Feature
{
    /// <summary>So many written messages, and as many lines that say what somebody has done to another or to the club.</summary>
    const int MostKept = 200;

    const string Forgetting = "former friends' chat";

    static readonly TimeSpan KeptAfterFriendship = TimeSpan.FromDays(30);

    readonly List<Func<string, IReadOnlyCollection<string>>> groups = [];

    /// <summary>Clubs say who belongs to a group; nobody does for an id that they don't know.</summary>
    public void AddGroups(Func<string, IReadOnlyCollection<string>> membersOf) => groups.Add(membersOf);

    /// <summary>The channel to a friend, a club or a room; null when the player has no right to it.</summary>
    public Channel? Find(Caller player, ChannelKind kind, string target) => kind switch
    {
        ChannelKind.DirectMessage when Server.Feature<Friendships>().AreFriends(player.Id, target) => DirectBetween(player.Id, target),
        ChannelKind.Group when MembersOf(target).Contains(player.Id) => GroupOf(target),
        _ => null,
    };

    public static Channel GroupOf(string clubId) => new($"{(int)ChannelKind.Group}.{clubId}", groupId: clubId);

    /// <summary>Keeps the message and sends it to all who may read the channel.</summary>
    /// <param name="sender">Nobody for the server's own words.</param>
    /// <param name="content">A JSON object with "messageType" and "content".</param>
    /// <param name="about">Another player whom the message names, and with whom it goes.</param>
    public ChannelMessage Write(Channel channel, Caller? sender, object content, Caller? about = null)
    {
        var (json, isTyped) = (RecordJson.Write(content), about is null);
        // Messages keep their order even when they come at one moment, or the clock was turned back.
        var at = Math.Max(Server.Now.Ticks, LastTime(channel) + 1);
        Server.Database.Execute($"insert into channel_messages(channel, at, sender, json, about) values({channel.id}, {at}, {sender?.Id}, {json}, {about?.Id})");
        Server.Database.Execute($"""
            delete from channel_messages where channel = {channel.id} and (about is null) = {isTyped}
              and at <= (select at from channel_messages where channel = {channel.id} and (about is null) = {isTyped}
                order by at desc limit 1 offset {MostKept})
            """);
        var message = Describe(channel, at, sender?.Id, json);
        Server.SendEvent(ReadersOf(channel).SelectMany(Server.Connections.Of), ChannelOps.Message, message);
        return message;
    }

    /// <summary>Takes a message back. Whoever has read it keeps it until the next time.</summary>
    public void Remove(Channel channel, string messageId) =>
        Server.Database.Execute($"delete from channel_messages where channel = {channel.id} and at = {Convert.ToInt64(messageId, 16)}");

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("channels", """
            create table channel_messages(
                channel text not null, at integer not null, sender text references accounts on delete cascade, json text not null,
                primary key(channel, at)) without rowid;
            create index channel_messages_by_sender on channel_messages(sender);
            create table deleted_chats(
                account text not null references accounts on delete cascade, friend text not null references accounts on delete cascade,
                at integer not null, primary key(account, friend)) without rowid;
            create index deleted_chats_by_friend on deleted_chats(friend);
            """,
            """
            alter table channel_messages add column about text references accounts on delete cascade;
            create index channel_messages_by_whom_they_name on channel_messages(about);
            update channel_messages set about =
                (select id from accounts where id = json_extract(json_extract(channel_messages.json, '$.content'), '$.toUserId'))
                where json like '%toUserId%';
            """);
        setup.Deadline(Forgetting, ForgetFormerFriends);
        setup.On<FriendshipEnded>(ended =>
            Server.Deadlines.Store(Forgetting, DirectBetween(ended.Account, ended.Other).id, Server.Now + KeptAfterFriendship));
        setup.On<AccountErasing>(erasing =>
        {
            foreach (var friend in Server.Feature<Friendships>().FriendsOf(erasing.Player.Id))
                Clear(DirectBetween(erasing.Player.Id, friend).id);
            // The chats with former friends would otherwise wait for their deadline.
            foreach (var former in Server.Database.Query<string>(
                $"select key from deadlines where kind = {Forgetting} and instr(key, {erasing.Player.Id})"))
            {
                Clear(former);
                Server.Deadlines.Drop(Forgetting, former);
            }
        });
    }

    /// <summary>Hides what stands in the channel by now, from this player alone.</summary>
    public DateTime HideBefore(Caller player, Channel channel, string friend)
    {
        var at = Math.Max(Server.Now.Ticks, LastTime(channel) + 1);
        Server.Database.Execute(
            $"insert into deleted_chats values({player.Id}, {friend}, {at}) on conflict do update set at = excluded.at");
        return new(at, DateTimeKind.Utc);
    }

    public IEnumerable<(string Friend, DateTime Since)> HiddenOf(Caller player) =>
        Server.Database.Query<(string Friend, long At)>($"select friend, at from deleted_chats where account = {player.Id}")
            .Select(static row => (row.Friend, new DateTime(row.At, DateTimeKind.Utc)));

    [Call(ChannelOps.Join)]
    Channel Join(Caller player, JoinChatRequest request) => Find(player, request.type, request.target) ?? throw NotYours();

    /// <summary>Nothing to undo: a channel is heard by right.</summary>
    [Call(ChannelOps.Leave)]
    void Leave(Caller player, Channel channel) { }

    [Call(ChannelOps.List)]
    ChannelMessageList List(Caller player, ListChannelRequest request)
    {
        var channel = OfId(player, request.channelId) ?? throw NotYours();
        var (first, limit) = (HiddenBefore(player, channel), Math.Clamp(request.limit, 1, ChannelOps.MostListed));
        var hasCursor = long.TryParse(request.cursor, out var cursor);
        var rows = request.forward
            ? Server.Database.Query<(long At, string? Sender, string Json)>($"""
                select at, sender, json from channel_messages where channel = {channel.id} and at >= {first} and at > {cursor} order by at limit {limit + 1}
                """)
            : Server.Database.Query<(long At, string? Sender, string Json)>($"""
                select at, sender, json from channel_messages where channel = {channel.id} and at >= {first} and at < {(hasCursor ? cursor : long.MaxValue)}
                order by at desc limit {limit + 1}
                """);
        var page = rows.Take(limit).ToArray();
        var last = page is [.., var end] ? $"{end.At}" : request.cursor ?? "";
        return new([.. page.Select(row => Describe(channel, row.At, row.Sender, row.Json))], last,
            page is [var start, ..] ? $"{start.At}" : "", rows.Count > limit ? last : "");
    }

    static CallFailed NotYours() => new("This channel isn't open to you.", CallFailure.Forbidden);

    static Channel DirectBetween(string one, string other)
    {
        var (first, second) = string.CompareOrdinal(one, other) < 0 ? (one, other) : (other, one);
        return new($"{(int)ChannelKind.DirectMessage}.{first}.{second}", userIdOne: first, userIdTwo: second);
    }

    Channel? OfId(Caller player, string id) => id.Split('.') switch
    {
        ["2", var one, var other] when one == player.Id || other == player.Id =>
            Find(player, ChannelKind.DirectMessage, one == player.Id ? other : one) is { } direct && direct.id == id ? direct : null,
        ["3", var club] => Find(player, ChannelKind.Group, club),
        _ => null,
    };

    IEnumerable<string> MembersOf(string group) => groups.SelectMany(membersOf => membersOf(group));

    IEnumerable<string> ReadersOf(Channel channel) =>
        channel.groupId.Length > 0 ? MembersOf(channel.groupId) : [channel.userIdOne, channel.userIdTwo];

    long LastTime(Channel channel) => Server.Database.First<long>($"select max(at) from channel_messages where channel = {channel.id}");

    long HiddenBefore(Caller player, Channel channel) => channel.groupId.Length > 0
        ? 0
        : Server.Database.First<long>($"""
            select at from deleted_chats
            where account = {player.Id} and friend = {(channel.userIdOne == player.Id ? channel.userIdTwo : channel.userIdOne)}
            """);

    ChannelMessage Describe(Channel channel, long at, string? sender, string json) => new(
        channel.id, $"{at:x}", 0, sender ?? "", sender is null ? "" : Server.Player(sender).Name, json,
        new DateTime(at, DateTimeKind.Utc).ToString("O"), channel.roomName, channel.groupId, channel.userIdOne, channel.userIdTwo);

    void ForgetFormerFriends(string channelId)
    {
        if (channelId.Split('.') is [_, var one, var other] && !Server.Feature<Friendships>().AreFriends(one, other))
            Clear(channelId);
    }

    internal void Clear(string channelId) => Server.Database.Execute($"delete from channel_messages where channel = {channelId}");
}
