using Harbinet.Support;

namespace Harbinet.Server.Support;

/// <summary>The other end of the help desk.</summary>
sealed class HelpDeskCommands : Feature
{
    const int MostListed = 100;

    HelpDesk Desk => Server.Feature<HelpDesk>();

    protected internal override void SetUp(Setup setup)
    {
        setup.Command("chats", "", "the open conversations, those that wait longest for an answer first", List);
        setup.Command("chat", "PLAYER", "a player's conversation, with the paths of its pictures", Show);
        setup.Command("answer", "PLAYER TEXT [--link URL] [--picture FILE]",
            "answers a player; the settings show that there is something new", Answer);
        setup.Command("close", "PLAYER", "closes the conversation until the player writes again", Close);
    }

    string List(CommandLine line)
    {
        line.End();
        var open = Server.Database.Query<(string Id, long Waiting)>(
            $"select account, waiting from help_tickets where is_open = 1 order by waiting = 0, waiting limit {MostListed}");
        return open.Count == 0 ? "No conversation is open." : string.Join('\n', open.Select(ticket =>
            $"{(ticket.Waiting == 0 ? "answered" : $"since {new DateTime(ticket.Waiting):yyyy-MM-dd HH:mm}"),-22}  {Moderation.Describe(Server.Player(ticket.Id))}"));
    }

    string Show(CommandLine line)
    {
        var player = line.Player();
        var messages = Desk.MessagesOf(player);
        return messages.Count == 0
            ? $"{player.Name} has written nothing."
            : string.Join('\n', messages.SelectMany(message => Lines(player, message)));
    }

    IEnumerable<string> Lines(Caller player, MessageData message)
    {
        // In quotes, since a player may be called "you".
        yield return $"{message.date[..10]} {message.date[11..16]}  {(message.from_op ? "you" : $"\"{player.Name}\"")}: {message.message}"
            .ForTerminal();
        if (message.url != "")
            yield return $"    {message.url}";
        foreach (var picture in message.attachments)
            yield return $"    {Server.Feature<Pictures>().PathOf(picture.url) ?? "a picture that is gone"}";
    }

    string Answer(CommandLine line)
    {
        var (link, picture) = (line.Option("link") ?? "", line.FileOption("picture"));
        var (player, text) = (line.Player(), line.Text());
        if (link != "" && !(Uri.TryCreate(link, UriKind.Absolute, out var address) && address.Scheme is "http" or "https"))
            throw new CallFailed($"\"{link}\" is no address that begins with https:// or http://");
        if (text.Length > HelpDeskAddress.LongestMessage)
            throw new CallFailed($"An answer has at most {HelpDeskAddress.LongestMessage} characters.");
        Desk.Answer(player, text, link, picture is null ? "" : Server.Feature<Pictures>().Add(player, picture));
        return $"{player.Name} finds the answer under \"Help\" in the settings.";
    }

    string Close(CommandLine line)
    {
        var player = line.Player();
        return Desk.Close(player)
            ? $"{player.Name}'s conversation is closed."
            : throw new CallFailed($"{player.Name} has no open conversation.");
    }
}
