using System.Diagnostics;
using System.Numerics;
using Harbinet.Engine;
using Harbinet.Graphics.SpriteMesh;
using Harbinet.Scripts.SpriteRendererUI;
using SkiaSharp;

namespace Harbinet.Bench;

/// <summary>What one rebuild of each kind of picture costs that sorts with the world, and a frame that draws a rebuilt mesh.</summary>
[Bench("meshes")]
static class MeshesBench
{
    const int Rounds = 2000;

    public static void Run(string[] args)
    {
        const int side = 120;
        using var stage = new HeadlessStage(side, side);
        using var surface = SKSurface.Create(new SKImageInfo(side, side, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        var canvas = SceneObject.Rect("canvas");
        canvas.AddComponent<Canvas>();
        var sprite = new Sprite(Texture.Blank(100, 100), border: new Vector4(20));

        foreach (var type in Enum.GetValues<SpriteRendererUI.Type>())
        {
            var image = At(canvas, new Vector2(100)).AddComponent<SpriteRendererUI>(it =>
            {
                it.MySprite = sprite;
                it.type = type;
                it.FillAmount = 0.7f;
                it.TiledScale = new Vector2(0.1f);
                it.UsePerVertexColor = true;
            });
            Measure($"{type} mesh, {image.meshFilter.Mesh!.VertexCount} vertices", image.BuildMesh);
            Measure("  drawn anew", () =>
            {
                image.BuildMesh();
                FrameRenderer.Draw(surface.Canvas, side, side);
            });
            EngineObject.DestroyImmediate(image.SceneObject);
        }

        foreach (var mode in Enum.GetValues<SpriteDrawMode>())
        {
            var adapter = At(canvas, new Vector2(1000, 1000))
                .AddComponent<SpriteRendererUIAdapter>(it => (it.sprite, it.material, it.drawMode) = (sprite, Material.Default, mode));
            Measure($"{mode} sprite, fitted", adapter.AdaptSize);
        }

        var mask = At(canvas, new Vector2(100, 100)).AddComponent<SpriteUIMask>(it => it.sprite = sprite);
        Measure("Mask, fitted", mask.AdaptSize);

        Vector2[][] holes = [.. Enumerable.Range(0, 16).Select(static i => Ring(new Vector2(i % 4 * 50 - 75, i / 4 * 50 - 75), 20, 12))];
        var polygon = new Polygon(Ring(Vector2.Zero, 200, 64), holes);
        Measure(
            $"Polygon of {polygon.numPoints} points with {polygon.numHoles} holes", () => TriangulatorV2.Triangulate(polygon), Rounds / 20);
    }

    static SceneObject At(SceneObject canvas, Vector2 size)
    {
        var at = SceneObject.Rect("picture", canvas.Transform);
        at.RectTransform!.SizeDelta = size;
        return at;
    }

    static Vector2[] Ring(Vector2 center, float radius, int points) =>
        [.. Enumerable.Range(0, points)
            .Select(i => center + radius * new Vector2(MathF.Cos(i * MathF.Tau / points), MathF.Sin(i * MathF.Tau / points)))];

    static void Measure(string what, Action rebuild, int rounds = Rounds)
    {
        for (var i = 0; i < rounds / 4; i++)
            rebuild();
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        var watch = Stopwatch.StartNew();
        for (var i = 0; i < rounds; i++)
            rebuild();
        var microseconds = watch.Elapsed.TotalMicroseconds / rounds;
        Console.WriteLine($"{what,-48} {microseconds,8:0.00} µs {(GC.GetAllocatedBytesForCurrentThread() - allocated) / rounds,7} bytes");
    }
}
