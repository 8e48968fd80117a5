namespace Harbinet.Social;

/// <summary>The sixteen plain emoji of the chats, free for everybody. Their ids are their places.</summary>
/// <param name="Character">How it travels in a direct message.</param>
/// <param name="Picture">Its picture's name, in the folder "chat".</param>
public sealed record ClassicEmoji(int Id, string Character, string Picture)
{
    public static IReadOnlyList<ClassicEmoji> All { get; } =
    [
        .. new (int CodePoint, string Name)[]
        {
            (0x1F642, "smile"), (0x1F602, "laugh"), (0x1F60E, "cool"), (0x1F622, "cry"),
            (0x1F62E, "wow"), (0x1F609, "wink"), (0x1F60D, "love"), (0x1F620, "angry"),
            (0x1F914, "think"), (0x1F634, "sleep"), (0x1F61B, "tongue"), (0x1F60A, "blush"),
            (0x1F44D, "thumbs-up"), (0x1F44F, "clap"), (0x2764, "heart"), (0x1F340, "clover"),
        }.Select(static (emoji, id) => new ClassicEmoji(id, char.ConvertFromUtf32(emoji.CodePoint), $"chat/classic-{emoji.Name}")),
    ];

    public static ClassicEmoji? Find(int id) => id >= 0 && id < All.Count ? All[id] : null;

    public static ClassicEmoji? Find(string character) => All.FirstOrDefault(emoji => emoji.Character == character);
}
