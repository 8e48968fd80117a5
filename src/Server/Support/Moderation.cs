using System.Globalization;
using Harbinet.Players;
using Harbinet.Support;

namespace Harbinet.Server.Support;

/// <summary>The commands about players and their behaviour.</summary>
sealed class Moderation : Feature
{
    const int MostListed = 100;

    Bans Bans => Server.Feature<Bans>();

    protected internal override void SetUp(Setup setup)
    {
        setup.Command("players", "TEXT", "ids and names that hold the text, and their bans", Find);
        setup.Command("warn", "PLAYER lose_on_purpose|game_suspect|private_chat_abuse", "shows the player a warning for two weeks", Warn);
        setup.Command("ban", "PLAYER chat|play|helpdesk 12h|7d|forever",
            "keeps the player from chatting, from matches with others or from the help desk", Ban);
        setup.Command("unban", "PLAYER chat|play|helpdesk", "ends such a ban", Unban);
    }

    /// <summary>For the lists of commands: who it is, and what holds against them.</summary>
    public static string Describe(Caller player) =>
        string.Join(
            "  ", [player.Id, player.Name.ForTerminal(), .. Bans.Of(player).Select(ban => $"[{WordFor(ban.Type)} {Until(ban.End)}]")]);

    static string WordFor(BanType type) => $"no {Bans.Kinds.First(kind => kind.Type == type).Word}";

    static string Until(DateTime? end) => end is { } date ? $"until {date:yyyy-MM-dd HH:mm} UTC" : "for ever";

    static TimeSpan? Time(string text)
    {
        if (text.Equals("forever", StringComparison.OrdinalIgnoreCase))
            return null;
        if (text is [.. var digits, 'h' or 'd'] && int.TryParse(digits, NumberStyles.None, CultureInfo.InvariantCulture, out var number)
            && number is > 0 and <= 9999)
            return text[^1] == 'h' ? TimeSpan.FromHours(number) : TimeSpan.FromDays(number);
        throw new CallFailed($"\"{text}\" is no length of time: it goes like 12h, 7d or forever.");
    }

    string Find(CommandLine line)
    {
        var text = line.Text();
        var ids = Server.Database.Query<string>($"""
            select id from accounts
            where id = {text} or instr(plain(name), {PlainLetters.Of(text)}) or instr(name, {text.FromTerminal()})
            order by name limit {MostListed + 1}
            """);
        var lines = ids.Take(MostListed).Select(id => Describe(Server.Player(id)));
        return ids.Count == 0
            ? "Nobody is called that."
            : string.Join('\n', [.. lines, .. ids.Count > MostListed ? ["…"] : Array.Empty<string>()]);
    }

    string Warn(CommandLine line)
    {
        var player = line.Player();
        Bans.Warn(player, line.Choice(Enum.GetValues<ReportType>().Select(reason => (reason.ToString(), reason))));
        return $"{Describe(player)}  was warned.";
    }

    string Ban(CommandLine line)
    {
        var (player, type, time) = (line.Player(), line.Choice(Bans.Kinds), Time(line.Word()));
        Bans.Begin(player, type, time);
        return Describe(player);
    }

    string Unban(CommandLine line)
    {
        var (player, type) = (line.Player(), line.Choice(Bans.Kinds));
        return Bans.End(player, type) ? Describe(player) : throw new CallFailed($"{player.Name} isn't banned from that.");
    }
}
