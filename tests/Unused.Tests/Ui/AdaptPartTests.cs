using System.Numerics;
using Harbinet.Engine;
using Harbinet.Scripts.SpriteRendererUI;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class AdaptPartTests : IDisposable
{
    readonly HeadlessStage stage = new();

    public void Dispose()
    {
        SortingLayer.Names = [SortingLayer.Default];
        stage.Dispose();
    }

    [Fact]
    public void ParticlesPlayOnlyWhileTheirScreenIsSeen()
    {
        var outer = SceneObject.Rect("outer").AddComponent<CanvasGroup>();
        var inner = SceneObject.Rect("inner", outer.Transform).AddComponent<CanvasGroup>(it => it.Alpha = 0.5f);
        var particles = SceneObject.Rect("particles", inner.Transform).AddComponent<ParticleSystem>(it =>
            (it.PlayWhenEnabled, it.Loop, it.RateOverTime) = (false, true, 100));
        particles.SceneObject.AddComponent<ParticleSystemUiHandler>();
        Assert.True(particles.IsStopped);
        inner.Alpha = 1;
        stage.Run(0.2);
        Assert.True(particles.IsEmitting);
        Assert.True(particles.ParticleCount > 5);
        outer.Alpha = 0.8f;
        Assert.True(particles.IsStopped);
    }

    [Fact]
    public void ParticlesFollowTheirPath()
    {
        var system = SceneObject.Rect("path").AddComponent<ParticleSystem>(it => (it.PlayWhenEnabled, it.Lifetime) = (false, 1000));
        var path = system.SceneObject.AddComponent<ParticleToMeshPath>(it =>
        {
            it.vertex = [new(0, 0, 0), new(10, 0, 0), new(10, 10, 0), new(0, 10, 0)];
            (it.speeds, it.clockWise, it.startFrom) = ([0.5f, 0], [true, false], [0, 0.25f]);
        });
        Assert.Equal(3, path.MultiLerp(path.vertex, 1.3f).Y, 0.001);
        stage.Run(0.5);
        var seen = new Particle[5];
        Assert.Equal(2, system.GetParticles(seen));
        Assert.Equal(10, seen[0].Position.X, 0.01);
        Assert.Equal(new Vector3(10, 7.5f, 0), seen[1].Position);
        path.Enabled = false;
        path.Enabled = true;
        Assert.Equal(2, system.ParticleCount);
    }

    [Fact]
    public void TextAmongSpritesFadesAndSortsWithItsScreen()
    {
        SortingLayer.Names = [SortingLayer.Default, "Front"];
        var around = SceneObject.Rect("around");
        around.AddComponent<CameraRect>().sortingLayerName = "Front";
        var group = around.AddComponent<CanvasGroup>(it => it.Alpha = 0.5f);
        var inner = SceneObject.Rect("inner", around.Transform).AddComponent<CanvasGroup>(it => it.Alpha = 0.5f);
        var text = SceneObject.Rect("text", inner.Transform).AddComponent<RichTextV2>();
        Assert.Equal(("Front", 0.25f), (text.SortingLayerName, text.Color.A));
        text.Color = new Color(1, 0, 0, 0.8f);
        Assert.Equal(0.2f, text.Color.A, 0.001);
        (group.Alpha, inner.Alpha) = (1, 1);
        Assert.Equal(new Color(1, 0, 0, 0.8f), text.Color);
    }

    [Theory]
    [InlineData(0.3f, 118)]
    [InlineData(1.4f, 20)]
    [InlineData(0, 160)]
    public void BalloonsPiecesMeetAtTheSeam(float seam, float topHeight)
    {
        var parent = SceneObject.Rect("parent").RectTransform!;
        parent.SizeDelta = new Vector2(300, 200);
        var balloon = SceneObject.Rect("balloon", parent);
        var (top, bottom) =
            (SceneObject.Rect("top", balloon.Transform).RectTransform!, SceneObject.Rect("bottom", balloon.Transform).RectTransform!);
        var it = balloon.AddComponent<VerticalBalloon>(it => (it.top, it.bottom, it.PaddingTop, it.PaddingBottom) = (top, bottom, 20, 40));
        it.Anchor = seam;
        Assert.Equal(Math.Clamp(seam, 0, 1), it.Anchor);
        Assert.Equal(topHeight, top.Height, 0.01);
        Assert.Equal(200, top.Height + bottom.Height, 0.01);
    }

    [Fact]
    public void MeshPictureHasItsCornersWhereTheyArePut()
    {
        var picture = SceneObject.Rect("picture");
        picture.RectTransform!.SizeDelta = new Vector2(100, 50);
        var atlas = Texture.Blank(200, 100);
        var it = picture.AddComponent<ImageMesh>(it => it.MySprite = new Sprite(atlas, new Rect(50, 25, 100, 50)));
        it.VertexOffsetsTopLeft = it.VertexOffsetsTopRight = new Vector2(20, 0);
        it.BottomLeftVertexColor = new Color(1, 0, 0, 1);
        var mesh = it.Mesh;
        Assert.Equal([new(-50, -25, 0), new(-30, 25, 0), new(70, 25, 0), new(50, -25, 0)], mesh!.Vertices);
        Assert.Equal([new(0.25f, 0.25f), new(0.25f, 0.75f), new(0.75f, 0.75f), new(0.75f, 0.25f)], mesh.Uv);
        Assert.All(mesh.Colors, color => Assert.Equal(new Color(1, 0, 0, 1), color));
        it.UsePerVertexColor = true;
        picture.RectTransform.SizeDelta = new Vector2(200, 50);
        Assert.Equal((Color.White, 100f), (mesh.Colors[2], mesh.Vertices[3].X));
    }

    [Fact]
    public void WindowsStandOnOneAnother()
    {
        var stack = new SceneObject("stack");
        stack.Transform.LocalScale = new Vector3(2);
        foreach (var height in new[] { 2, 4, 2 })
            new SceneObject("window", stack.Transform).AddComponent<SpriteRenderer>(it =>
                (it.Sprite, it.DrawMode, it.Size) = (new Sprite(Texture.Blank(10, 10)), SpriteDrawMode.Sliced, new Vector2(1, height)));
        stack.AddComponent<WindowsFitter>(it => it.yDelta = 0.5f).Refresh();
        Assert.Equal([0, 3.5f, 7], stack.Transform.Children.Select(window => window.LocalPosition.Y));
    }
}
