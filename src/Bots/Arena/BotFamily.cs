using Harbinet.Zivazo.Core;

namespace Harbinet.Zivazo.Bots;

/// <summary>A kind of computer player under the name by which the arena and the tests call it. A new kind is a new line here.</summary>
public sealed record BotFamily(string Name, Func<GameMode, IBot> Create)
{
    public static readonly IReadOnlyList<BotFamily> All =
    [
        new("dummy", _ => new DummyBot()),
        new("rule", mode => new BotSimpleAI(ScoreCalculatorFactory.GetScoreCalculator(mode))),
    ];

    public static BotFamily Named(string name) =>
        All.FirstOrDefault(family => family.Name == name)
        ?? throw new ArgumentException($"No bot family is called \"{name}\"; there are {string.Join(", ", All.Select(family => family.Name))}");

    public override string ToString() => Name;
}
