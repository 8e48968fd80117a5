using Harbinet.Tools.SeasonPlay;

namespace Harbinet.Tests.App;

/// <summary>The first days of `bench season`, which leaves a picture and the log of each fault.</summary>
public sealed class SeasonTests
{
    [Fact]
    [Trait(DealtTests.Length, "50")]
    public void TheFirstDaysGoWell()
    {
        using var player = new SeasonPlayer(1);
        var report = player.Play(days: 4);

        Assert.True(report.Faults.Count == 0,
            string.Join("\n\n", report.Faults.Select(static fault => $"{fault}\n{string.Join('\n', fault.LastSteps)}")));
        Assert.True(report.Weeks[^1] is { Matches: >= 15, Points: >= 6, Met.Count: >= 5 }, $"It hardly got anywhere: {report.Weeks[^1]}");
    }
}
