using Harbinet.Engine;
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

    /// <summary>Three who don't look like the player; the same for every deal of a match.</summary>
    public static FakeMatchOrder Drawn(int matchSeed)
    {
        var regulars = Array.FindAll(Regulars, regular => regular.Portrait != ServiceLocator.RuzuraDeze?.AvatarId);
        new Random(matchSeed).Shuffle(regulars);
        return [.. regulars.Take(3).Select(regular => new FakeProfile { name = regular.Name, pic = Sprites.Get($"portraits/{regular.Portrait}").Texture })];
    }
}
