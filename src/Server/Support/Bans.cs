using Harbinet.Players;
using Harbinet.Server.Tables;
using Harbinet.Support;

namespace Harbinet.Server.Support;

/// <summary>A player may no longer do something, from this turn on. Whoever holds the player in memory lets go.</summary>
public sealed record PlayerBanned(Caller Player, BanType Type);

/// <summary>What whoever runs the server has decided about single players. Reports alone never ban anybody.</summary>
public sealed class Bans : Feature
{
    /// <summary>The tag of tables that whoever may not play with others can't even play against computers.</summary>
    const string ClosedTable = "BanRemove";

    const string News = "ban_news_";
    const string Warning = "warning_news_";

    static readonly TimeSpan WarningsShowFor = TimeSpan.FromDays(14);

    /// <summary>What is told for ever still has an end, since the games count with dates.</summary>
    static readonly TimeSpan Forever = TimeSpan.FromDays(200 * 365);

    /// <summary>As the commands name them.</summary>
    public static IEnumerable<(string Word, BanType Type)> Kinds { get; } =
        [("chat", BanType.Chat), ("play", BanType.PlayWithFriend), ("helpdesk", BanType.HelpDeskMuted)];

    /// <summary>A new ban of one type takes the place of the old.</summary>
    /// <param name="time">Nothing: for ever.</param>
    public void Begin(Caller player, BanType type, TimeSpan? time)
    {
        var record = player.Record<Sanctions>();
        record.bans.RemoveAll(ban => ban.type == type);
        record.bans.Add(new() { id = Server.NewId(), type = type, from = player.Now, to = player.Now + (time ?? Forever) });
        Server.Raise(new PlayerBanned(player, type));
        Tell(player);
    }

    /// <returns>Whether there was one.</returns>
    public bool End(Caller player, BanType type)
    {
        var ended = player.Record<Sanctions>().bans.RemoveAll(ban => ban.type == type && ban.to > player.Now) > 0;
        Tell(player);
        return ended;
    }

    public void Warn(Caller player, ReportType reason)
    {
        var warnings = player.Record<Sanctions>().warnings;
        warnings.RemoveAll(old => old.to <= player.Now);
        warnings.Add(new() { id = Server.NewId(), reason = reason, from = player.Now, to = player.Now + WarningsShowFor });
        Tell(player);
    }

    /// <summary>The bans that hold now, with their ends; for ever without one.</summary>
    public static IEnumerable<(BanType Type, DateTime? End)> Of(Caller player) =>
        from ban in player.Record<Sanctions>().bans
        where ban.to > player.Now
        select (ban.type, (DateTime?)(ban.to - player.Now > Ban.LongestTemporary ? null : ban.to));

    protected internal override void SetUp(Setup setup)
    {
        setup.Config("support", "default", new SupportConfig { isAttended = Server.Settings.isAttended });

        setup.On<MatchAdmission>(admission =>
        {
            if (admission.Table.tags.Contains(ClosedTable) && admission.Player.IsBannedFrom(BanType.PlayWithFriend))
                admission.Refuse("banned");
        });

        // A game that stayed open while its line was down may have missed a change.
        setup.On<Arrived>(arrived => Tell(arrived.Player));
    }

    static BanSystemData DataOf(Caller player)
    {
        var record = player.Record<Sanctions>();
        return new()
        {
            Bans = [.. record.bans.Where(ban => ban.to > player.Now).Select(ban => new Ban
            {
                banType = ban.type.ToString(),
                endDate = ban.to.ToString("O"),
                news = ban.NewsWith("news-ban.png", News + ban.type + (ban.to - player.Now > Ban.LongestTemporary ? "_forever" : "")),
            })],
            Warnings = [.. record.warnings.Where(warning => warning.to > player.Now)
                .Select(warning => warning.NewsWith("news-warning.png", Warning + warning.reason))],
        };
    }

    static void Tell(Caller player) => player.Push(NotificationCodeId.Ban, DataOf(player));

    /// <summary>Of another player nobody learns more than whether a game together is possible.</summary>
    [Call("Ban_GetData")]
    BanSystemData GetData(Caller player, BanDataRequest request)
    {
        if (request.forUser is null or "" || request.forUser == player.Id)
            return DataOf(player);
        return new()
        {
            Bans = [.. from ban in Server.FindPlayer(request.forUser)?.Record<Sanctions>().bans ?? []
                where ban.type == BanType.PlayWithFriend && ban.to > player.Now
                select new Ban { banType = ban.type.ToString(), endDate = ban.to.ToString("O") }],
        };
    }

    sealed class Sanctions
    {
        public List<Sanction> bans = [];
        public List<Sanction> warnings = [];
    }

    sealed class Sanction
    {
        public string id = "";
        public BanType type;
        public ReportType reason;
        public DateTime from, to;

        public NewsData NewsWith(string image, string texts) => new()
        {
            Id = id,
            ImageId = image,
            TitleKey = $"{texts.Split('_')[0]}_news_title",
            DescriptionKey = texts,
            Schedule = new() { from = from.ToString("O"), to = to.ToString("O") },
        };
    }
}

public static class BanExtension
{
    /// <summary>The one question: may this player not do that now?</summary>
    public static bool IsBannedFrom(this Caller player, BanType type) => Bans.Of(player).Any(ban => ban.Type == type);

    /// <exception cref="CallFailed">The player is banned from it.</exception>
    public static void RefuseIfBannedFrom(this Caller player, BanType type)
    {
        if (player.IsBannedFrom(type))
            throw new CallFailed($"This player is banned: {type}.", CallFailure.Forbidden);
    }
}
