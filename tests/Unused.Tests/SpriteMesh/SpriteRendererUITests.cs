using System.Numerics;
using Harbinet.Engine;
using Harbinet.Graphics.SpriteMesh;
using static Harbinet.Graphics.SpriteMesh.SpriteRendererUI;

namespace Harbinet.Tests.SpriteMesh;

public sealed class SpriteRendererUITests : IDisposable
{
    readonly HeadlessStage stage = new(400, 400);

    public void Dispose() => stage.Dispose();

    /// <summary>Over a rectangle whose lower left corner is its pivot.</summary>
    static SpriteRendererUI Image(
        float width, float height, Action<SpriteRendererUI>? setUp = null, Vector2? sprite = null, Vector4 border = default)
    {
        var at = SceneObject.Rect("image");
        (at.RectTransform!.Pivot, at.RectTransform.SizeDelta) = (Vector2.Zero, new Vector2(width, height));
        var own = sprite ?? new Vector2(100);
        return at.AddComponent<SpriteRendererUI>(it =>
        {
            it._sprite = new Sprite(Texture.Blank((int)own.X, (int)own.Y), border: border);
            setUp?.Invoke(it);
        });
    }

    static Mesh MeshOf(SpriteRendererUI image) => image.meshFilter.Mesh!;

    static (float, float)[] Places(SpriteRendererUI image) =>
        [.. MeshOf(image).Vertices.Select(static at => (MathF.Round(at.X, 3), MathF.Round(at.Y, 3)))];

    [Theory]
    [InlineData(PreserveAspect.On, 100, 0, 25, 100, 75)]
    [InlineData(PreserveAspect.On, 300, 50, 0, 250, 100)]
    [InlineData(PreserveAspect.ConstrainToY, 100, -50, 0, 150, 100)]
    [InlineData(PreserveAspect.ConstrainToX, 300, 0, -25, 300, 125)]
    [InlineData(PreserveAspect.Off, 300, 0, 0, 300, 100)]
    public void ASimpleImageKeepsItsShapeInTheMiddle(PreserveAspect aspect, float width, float left, float bottom, float right, float top)
    {
        var image = Image(width, 100, it => (it._preserveAspect, it._topRightOffset) = (aspect, new Vector2(10, 5)), new Vector2(200, 100));
        Assert.Equal([(left, bottom), (left, top), (right + 10, top + 5), (right, bottom)], Places(image));
    }

    [Fact]
    public void ASlicedImageKeepsItsBorders()
    {
        var image = Image(200, 30, it => it._type = SpriteRendererUI.Type.Sliced, border: new Vector4(20, 20, 10, 20));
        var places = Places(image);
        Assert.Equal([0, 20, 190, 200], new[] { 0, 4, 8, 12 }.Select(i => places[i].Item1));
        Assert.Equal([0, 15, 15, 30], places[..4].Select(static place => place.Item2));
        Assert.Equal(54, MeshOf(image).Triangles.Length);

        image.PixelPerUnitModifier = -100;
        image.PixelPerUnitModifier = 100;
        image.Filled = false;
        image.InvertX = true;
        // Mirrored, the left border is the texture's right one, half as wide with twice the pixels per unit.
        Assert.Equal((5, 48), (Places(image)[4].Item1, MeshOf(image).Triangles.Length));
        Assert.Equal([1, 0.9f, 0.2f, 0], new[] { 0, 4, 8, 12 }.Select(i => MathF.Round(MeshOf(image).Uv[i].X, 3)));
    }

    [Theory]
    [InlineData(250, 100, false, 0, 0, 24, 36)]
    [InlineData(250, 100, true, 0, 0, 8, 12)]
    [InlineData(300, 200, true, 0, 0, 24, 36)]
    [InlineData(60, 60, false, 0, 0, 4, 6)]
    [InlineData(60, 60, true, 0, 0, 0, 0)]
    [InlineData(200, 100, true, 0.25, 0, 32, 48)]
    public void TilesFillTheRectangle(float width, float height, bool whole, float offsetX, float offsetY, int vertices, int indices)
    {
        var image = Image(width, height,
            it => (it._type, it._integerTiling, it._tiledOffset) = (SpriteRendererUI.Type.Tiled, whole, new Vector2(offsetX, offsetY)));
        var mesh = MeshOf(image);
        Assert.Equal((vertices, vertices, vertices, indices),
            (mesh.VertexCount, mesh.Uv.Length, mesh.Colors.Length, mesh.Triangles.Length));
    }

    [Theory]
    [InlineData(0, 0, false)]
    [InlineData(0.25, 0, false)]
    [InlineData(0.5, 0.5, true)]
    [InlineData(0.9, 0.3, false)]
    public void EveryPointOfATiledImageShowsTheShiftedSprite(float offsetX, float offsetY, bool inverted)
    {
        var offset = new Vector2(offsetX, offsetY);
        var image = Image(250, 130, it => (it._type, it._tiledOffset, it._invertX) = (SpriteRendererUI.Type.Tiled, offset, inverted));
        for (var x = 3.3f; x < 250; x += 13)
            for (var y = 2.7f; y < 130; y += 11)
            {
                var expected = new Vector2(Wrap(x / 100 - offset.X), Wrap(y / 100 - offset.Y));
                if (inverted)
                    expected.X = 1 - expected.X;
                var shown = TextureAt(MeshOf(image), new Vector2(x, y));
                Assert.True(Vector2.Distance(expected, shown) < 0.001f, $"At {x}, {y}: {shown}, not {expected}");
            }

        static float Wrap(float value) => value - MathF.Floor(value);
    }

    /// <summary>The texture coordinate in the one triangle that covers the point.</summary>
    static Vector2 TextureAt(Mesh mesh, Vector2 point)
    {
        for (var i = 0; i < mesh.Triangles.Length; i += 3)
        {
            var (a, b, c) = (mesh.Triangles[i], mesh.Triangles[i + 1], mesh.Triangles[i + 2]);
            var (from, toB, toC) =
                (Flat(mesh.Vertices[a]), Flat(mesh.Vertices[b] - mesh.Vertices[a]), Flat(mesh.Vertices[c] - mesh.Vertices[a]));
            var area = toB.X * toC.Y - toB.Y * toC.X;
            if (area == 0)
                continue;
            var at = point - from;
            var (s, t) = ((at.X * toC.Y - at.Y * toC.X) / area, (toB.X * at.Y - toB.Y * at.X) / area);
            if (s >= 0 && t >= 0 && s + t <= 1)
                return mesh.Uv[a] + s * (mesh.Uv[b] - mesh.Uv[a]) + t * (mesh.Uv[c] - mesh.Uv[a]);
        }

        return new Vector2(float.NaN);

        static Vector2 Flat(Vector3 at) => new(at.X, at.Y);
    }

    [Theory]
    [InlineData(FillType.Radial, 0, 0)]
    [InlineData(FillType.Radial, 0.125, 0.125)]
    [InlineData(FillType.Radial, 0.25, 0.25)]
    [InlineData(FillType.Radial, 0.6, 0.6)]
    [InlineData(FillType.Radial, 0.875, 0.875)]
    [InlineData(FillType.Radial, 1.5, 1)]
    [InlineData(FillType.Horizontal, 0.3, 0.3)]
    [InlineData(FillType.Vertical, 0.3, 0.3)]
    [InlineData(FillType.Diagonal, -1, 0)]
    [InlineData(FillType.Diagonal, 0.5, 0.5)]
    [InlineData(FillType.Diagonal, 0.75, 0.875)]
    [InlineData(FillType.Diagonal, 1, 1)]
    public void AFilledImageShowsItsShareWithoutMovingThePicture(FillType fill, float amount, float share)
    {
        foreach (var forward in new[] { false, true })
        {
            var image = Image(100, 100, it =>
            {
                it._type = SpriteRendererUI.Type.Filled;
                it._fillType = fill;
                it._fillAmount = amount;
                it._usePerVertexColor = true;
                it._alpha = 0.5f;
                it._clockWise = it._leftToRight = it._topToBottom = it._leftToRightDiagonal = forward;
            });
            var mesh = MeshOf(image);
            var area = 0f;
            for (var i = 0; i < mesh.Triangles.Length; i += 3)
            {
                var (a, b, c) =
                    (mesh.Vertices[mesh.Triangles[i]], mesh.Vertices[mesh.Triangles[i + 1]], mesh.Vertices[mesh.Triangles[i + 2]]);
                area += Math.Abs(Vector3.Cross(b - a, c - a).Z) / 2;
            }

            Assert.Equal(share, area / 10000, 4);
            for (var i = 0; i < mesh.VertexCount; i++)
                Assert.True(Vector2.Distance(mesh.Uv[i], new Vector2(mesh.Vertices[i].X, mesh.Vertices[i].Y) / 100) < 0.0001f);
            Assert.All(mesh.Colors, static color => Assert.Equal(Color.White.WithAlpha(0.5f), color));
        }
    }

    [Fact]
    public void AnAnimatedFillMovesTheWholeMesh()
    {
        var image = Image(100, 100, it => it._type = SpriteRendererUI.Type.Filled);
        var clip = new AnimationClip("fill")
            .Animate<SpriteRendererUI>("", AnimationCurve.Linear((0, 1), (1, 0)), static (it, value) => it._fillAmount = value);
        image.SceneObject.AddComponent<Animator>(it => it.Controller = new AnimatorController().State("fill", clip));
        stage.Run(0.9);
        var mesh = MeshOf(image);
        Assert.Equal((3, 3, 3, 3), (mesh.VertexCount, mesh.Uv.Length, mesh.Colors.Length, mesh.Triangles.Length));
    }

    [Fact]
    public void TheNearestCanvasGroupFadesItAndNoSpriteClearsIt()
    {
        var outer = SceneObject.Rect("outer").AddComponent<CanvasGroup>(static it => it.Alpha = 0.1f);
        var inner = SceneObject.Rect("inner", outer.Transform).AddComponent<CanvasGroup>(static it => it.Alpha = 0.5f);
        var image = SceneObject.Rect("image", inner.Transform)
            .AddComponent<SpriteRendererUI>(static it => it.MySprite = new Sprite(Texture.Blank(10, 10)));
        Assert.All(MeshOf(image).Colors, static color => Assert.Equal(0.5f, color.A));
        inner.Alpha = 0.8f;
        Assert.All(MeshOf(image).Colors, static color => Assert.Equal(0.8f, color.A));

        image.MySprite = null;
        Assert.Equal(0, MeshOf(image).VertexCount);
    }

    [Fact]
    public void ANewImageSortsInFrontOfTheOneAbove()
    {
        var parent = Image(100, 100);
        parent.SortingOrder = 7;
        var child = SceneObject.Rect("child", parent.Transform).AddComponent<SpriteRendererUI>();
        Assert.Equal((17, 7), (child.SortingOrder, parent.SortingOrder));
    }
}
