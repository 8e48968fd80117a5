using Harbinet.Engine;
using Harbinet.Tools;
using SkiaSharp;

namespace Harbinet.Tests.Ui;

public class KeptFrameTests
{
    const int Width = 480, Height = 270;

    /// <summary>A way of drawing that leaves no mark would show as a stale patch in a window without a graphics card.</summary>
    [Fact]
    public void NothingStaleIsLeftOnTheWayThroughStoreProfileAndMatch()
    {
        using var rig = new GameRig(new() { Size = (Width, Height) });
        using SKBitmap pixels = new(Width, Height), fresh = new(Width, Height);
        using var kept = new KeptFrame(pixels.Info, pixels.GetPixels(), pixels.RowBytes);
        using var onFresh = new SKCanvas(fresh);
        var person = new TablePerson(1);
        foreach (var scene in (string[])["StoreV3Panel", "MyProfile2Panel", "HomePanel"])
        {
            rig.Open(scene);
            Watch(4);
        }

        rig.ChooseTable("ZIVAZO_1");
        Watch(60);

        void Watch(int moments)
        {
            for (var i = 0; i < moments; i++)
            {
                person.Act();
                rig.Run(0.6, 0.1);
                // Brings every picture in at its size, and what has moved onto its pixels.
                EngineObject.Destroy(rig.Picture());
                kept.Draw();
                FrameRenderer.Draw(onFresh, Width, Height);
                // Soft edges come out a shade apart under different clips.
                var stale = pixels.Bytes.Zip(fresh.Bytes).Count(static pair => Math.Abs(pair.First - pair.Second) > 24);
                Assert.True(stale < 12, $"{stale} values differ on '{rig.Scene}'.");
            }
        }
    }
}
