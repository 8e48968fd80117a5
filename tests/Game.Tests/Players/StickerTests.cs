using Harbinet.Engine;
using Harbinet.Players;
using Harbinet.Ui;

namespace Harbinet.Tests.Players;

public sealed class StickerTests
{
    [Theory]
    [InlineData(0, 0, null, null)]
    [InlineData(2, 0, "x2", "x2")]
    [InlineData(3, 1, "x2", "x3")]
    [InlineData(2, 2, null, "x2")]
    public void NewCopiesAreCountedOnlyOnceTheyArrive(int copies, int newCopies, string? before, string? after)
    {
        using var stage = new HeadlessStage(400, 400);
        var cell = ScreenScene.BuildCanvas("page", 0, StickerElementTemplate.Build()).GetComponentInChildren<StickerElementTemplate>()!;
        var started = new List<int>();

        cell.Fill(new("lantern", Sprites.Get("icons/lantern"), copies), newCopies, delay: 1, index: 5, started.Add);
        stage.Run(1);
        Assert.Equal(before, cell.GetComponentInChildren<TextLabel>()?.Text);
        stage.Run(2);

        Assert.Equal(after, cell.GetComponentInChildren<TextLabel>()?.Text);
        Assert.Equal(newCopies > 0 ? [5] : [], started);
    }
}
