using Harbinet.Multiplayer;
using ZivazoV2;

namespace Zivazo;

/// <summary>The regulars of the tables at which everybody knows that they play against the computer.</summary>
static class ComputerPlayers
{
    static readonly (string Name, string Portrait)[] Regulars =
    [
        ("Amina", "scarf"), ("Bruno", "moustache"), ("Chiara", "bun"), ("Diego", "cap"), ("Emil", "ginger"), ("Fateh", "turban"),
        ("Gino", "curls"), ("Hugo", "glasses"), ("Ines", "braids"), ("Jonas", "headphones"), ("Kemi", "afro"), ("Leo", "straw-hat"),
        ("Marta", "silver"), ("Nils", "woollen-hat"), ("Olga", "visor"),
    ];

    /// <summary>For a live match: the same on every device, and like nobody else's at the table.</summary>
    public static string PortraitOf(IReadOnlyList<Player> matchOrder, int seat)
    {
        var free = Regulars.Select(static regular => regular.Portrait)
            .Except(matchOrder.Select(static player => player.AvatarId())).ToArray();
        var first = matchOrder.OfType<SorvelBot>().First().Name.Sum(static letter => letter);
        return free[(first + seat) % free.Length]!;
    }

    /// <summary>Three who don't look like the player; the same for every deal of a match.</summary>
    public static FakeMatchOrder Drawn(int matchSeed)
    {
        var regulars = Array.FindAll(Regulars, regular => regular.Portrait != ServiceLocator.RuzuraDeze?.AvatarId);
        new Random(matchSeed).Shuffle(regulars);
        return [.. regulars.Take(3)
            .Select(regular => new FakeProfile { name = regular.Name, pic = Sprites.Get($"portraits/{regular.Portrait}").Texture })];
    }
}
