using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2;

/// <summary>
/// The cards and the company of the lesson. The learner's team wins with them whatever it plays, and takes every trick
/// when it follows <see cref="LessonScript"/>, whose words name these very cards.
/// </summary>
public static class LessonDeal
{
    /// <summary>
    /// From the learner on, each hand in the order in which it is dealt. In Zivazo the learner's sixth card is the one
    /// turned up. Whoever leaves it to the partner gets the next seat's sixth instead, which is why that is a heart too.
    /// </summary>
    static readonly string[] Hands =
    [
        "J♥ 9♥ A♠ K♥ Q♥ 8♥ 7♠ 10♣",
        "8♣ 9♣ 9♠ 9♦ 8♦ 7♥ 8♠ K♦",
        "A♥ 10♠ A♣ K♠ J♦ Q♣ J♣ Q♦",
        "10♥ A♦ K♣ 10♦ Q♠ J♠ 7♣ 7♦",
    ];

    static readonly Range[] Packets = [0..3, 3..5, 5..8];

    /// <summary>With a second face, in case the first is the player's own.</summary>
    static readonly (string Name, string Portrait, string Other)[] Company =
        [("Ines", "bun", "braids"), ("Milo", "glasses", "woollen-hat"), ("Tomas", "cap", "woollen-hat")];

    public static string PartnerName => Company[1].Name;

    /// <summary>Both modes deal in the same packets, so one deck serves them.</summary>
    public static List<int> Deck() => [.. Packets.SelectMany(packet => Hands.SelectMany(hand => Cards(hand)[packet]))];

    public static FakeMatchOrder Profiles() => [.. Company.Select(static guest => new FakeProfile
    {
        name = guest.Name,
        pic = Sprites.Get($"portraits/{(guest.Portrait == ServiceLocator.RuzuraDeze?.AvatarId ? guest.Other : guest.Portrait)}").Texture,
    })];

    /// <summary>The ids of cards written like "J♥ 10♣".</summary>
    public static int[] Cards(string names) =>
        Array.ConvertAll(names.Split(' '),
            static name => Card.FindCard((CardRank)Card.ranks.IndexOf(name[..^1]), (SuitType)"♥♦♣♠".IndexOf(name[^1]))!.Id);
}
