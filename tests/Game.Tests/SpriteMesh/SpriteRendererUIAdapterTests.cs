using System.Numerics;
using Harbinet.Engine;
using Harbinet.Scripts.SpriteRendererUI;
using static Harbinet.Scripts.SpriteRendererUI.SpriteRendererUIAdapter;

namespace Harbinet.Tests.SpriteMesh;

public sealed class SpriteRendererUIAdapterTests : IDisposable
{
    readonly HeadlessStage stage = new(200, 200);

    public void Dispose() => stage.Dispose();

    static Sprite Picture(int width = 200, int height = 200, Vector2? pivot = null) => new(Texture.Blank(width, height), pivot: pivot);

    static SpriteRendererUIAdapter Adapter(
        string name, Vector2 size, Transform? parent = null, Action<SpriteRendererUIAdapter>? setUp = null)
    {
        var at = SceneObject.Rect(name, parent);
        at.RectTransform!.SizeDelta = size;
        return at.AddComponent<SpriteRendererUIAdapter>(it =>
        {
            it.sprite = Picture();
            it.material = Material.Default;
            setUp?.Invoke(it);
        });
    }

    static Vector2 ScaleOf(SpriteRendererUIAdapter adapter)
    {
        var scale = adapter.spriteRenderer!.Transform.LocalScale;
        return new Vector2(scale.X, scale.Y);
    }

    [Theory]
    [InlineData(PreserveAspect.Off, 50, 25)]
    [InlineData(PreserveAspect.On, 25, 25)]
    [InlineData(PreserveAspect.ConstrainToX, 50, 50)]
    [InlineData(PreserveAspect.ConstrainToY, 25, 25)]
    [InlineData(PreserveAspect.NativeSize, 100, 100)]
    public void ASimplePictureFitsItsRectangle(PreserveAspect aspect, float x, float y)
    {
        var adapter = Adapter("it", new Vector2(100, 50), setUp: it => it.preserveAspect = aspect);
        Assert.Equal(new Vector2(x, y), ScaleOf(adapter));

        // Neither its parent's scale nor a turn changes the picture's share of the rectangle.
        (adapter.Transform.LocalScale, adapter.Transform.LocalRotation) = (new Vector3(3), 90);
        adapter.AdaptSize();
        Assert.Equal(x, ScaleOf(adapter).X, 3);
        Assert.Equal(y, ScaleOf(adapter).Y, 3);
    }

    [Theory]
    [InlineData(SpriteDrawMode.Sliced, 0, 1, 3, 1, 100)]
    [InlineData(SpriteDrawMode.Sliced, -99.995, 1, 30000, 10000, 0.01)]
    [InlineData(SpriteDrawMode.Tiled, 0, 2, 1.5, 0.5, 200)]
    public void SlicedAndTiledPicturesSpreadOverTheirRectangle(
        SpriteDrawMode mode, float modifier, float tiles, float width, float height, float scale)
    {
        var adapter = Adapter("it", new Vector2(300, 100),
            setUp: it => (it.drawMode, it.pixelPerUnitModifier, it.tiledScale) = (mode, modifier, new Vector2(tiles)));
        Assert.Equal(width, adapter.spriteRenderer!.Size.X, 3);
        Assert.Equal(height, adapter.spriteRenderer.Size.Y, 3);
        Assert.Equal(scale, ScaleOf(adapter).X, 4);
    }

    [Fact]
    public void MarginsNarrowThePictureAndShiftIt()
    {
        var adapter = Adapter("it", new Vector2(100), setUp: it => it.margins = new Vector4(0, 10, 0, 0));
        Assert.Equal(new Vector2(45, 50), ScaleOf(adapter));
        Assert.Equal(new Vector3(5, 0, 0), adapter.spriteRenderer!.Transform.LocalPosition);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APictureCoversItsRectangleWhereverThePivotsAre(bool flipped)
    {
        var adapter = Adapter("it", new Vector2(100, 50),
            setUp: it => (it.rect!.Pivot, it.sprite) = (new Vector2(1, 0), Picture(pivot: new Vector2(0, 0.25f))));
        (adapter.flipX, adapter.flipY) = (flipped, flipped);
        var renderer = adapter.spriteRenderer!;
        var corner = adapter.Transform.InverseTransformPoint(renderer.Transform.TransformPoint(renderer.LocalBounds.Min));
        Assert.Equal(-100, corner.X, 3);
        Assert.Equal(0, corner.Y, 3);
    }

    [Fact]
    public void TheCanvasGroupsAboveFadeThePictureAndSwitchItOff()
    {
        var outer = SceneObject.Rect("outer").AddComponent<CanvasGroup>(it => it.Alpha = 0.5f);
        var inner = SceneObject.Rect("inner", outer.Transform)
            .AddComponent<CanvasGroup>(it => (it.Alpha, it.IgnoreParentGroups) = (0.5f, true));
        var adapter = Adapter("it", new Vector2(100), inner.Transform);
        Assert.Equal(0.25f, adapter.spriteRenderer!.Color.A);

        outer.Alpha = 0;
        Assert.False(adapter.spriteRenderer.Enabled);
        adapter.disableWhenInvisible = false;
        Assert.True(adapter.spriteRenderer.Enabled);

        // The end of a group comes while its object goes: nothing may be made below it then.
        var count = outer.SceneObject.Scene.Roots.Count;
        EngineObject.DestroyImmediate(outer.SceneObject);
        Assert.Equal(count - 1, SceneManager.ActiveScene.Roots.Count);
    }

    [Fact]
    public void WhatCanNotBeShownIsOffAndComesBack()
    {
        var adapter = Adapter("it", new Vector2(100));
        foreach (var (hide, show) in new (Action, Action)[]
                 {
                     (() => adapter.material = null, () => adapter.material = Material.Default),
                     (() => adapter.sprite = null, () => adapter.sprite = Picture()),
                     (() => adapter.rect!.SizeDelta = new Vector2(0, 100), () => adapter.rect!.SizeDelta = new Vector2(100)),
                     (() => adapter.Enabled = false, () => adapter.Enabled = true),
                 })
        {
            hide();
            Assert.False(adapter.spriteRenderer!.Enabled);
            show();
            Assert.True(adapter.spriteRenderer.Enabled);
        }

        adapter._vertexColors = new VertexColor(true) { bottomLeft = default, topLeft = default, topRight = default };
        adapter.bottomRightColor = default;
        Assert.False(adapter.spriteRenderer!.Enabled);
    }

    [Fact]
    public void TheSceneNumbersItsAutomaticAdaptersInOrder()
    {
        var roots = SceneManager.ActiveScene;
        var a = Adapter("A", new Vector2(10));
        var b = SceneObject.Rect("B");
        var b1 = Adapter("B1", new Vector2(10), b.Transform);
        var b1a = Adapter("B1a", new Vector2(10), b1.Transform);
        var b2 = Adapter("B2", new Vector2(10), b.Transform, it => (it.autoSortingOrder, it.sortingOrder) = (false, 7));
        var b3 = Adapter("B3", new Vector2(10), b.Transform);
        for (var i = 0; i < 2; i++)
        {
            SRUISettings.RecalculateSortingOrderToAll(roots);
            Assert.Equal([0, 10, 20, 7, 30], new[] { a, b1, b1a, b2, b3 }.Select(static it => it.spriteRenderer!.SortingOrder));
        }

        // Moved below another one, a picture lies in front of it: after B1's renderer and B1a it is the third child.
        b3.Transform.SetParent(b1.Transform);
        Assert.Equal(10 + SRUISettings.SortingOrderIncrease + 2, b3.spriteRenderer!.SortingOrder);
    }

    [Fact]
    public void AnimatedFieldsReachTheRenderer()
    {
        var adapter = Adapter("it", new Vector2(100));
        var clip = new AnimationClip("grow") { Loop = true }
            .Animate<SpriteRendererUIAdapter>("", AnimationCurve.Linear((0, 0), (1, 50)), static (it, value) => it._margins.Y = value)
            .Animate<SpriteRendererUIAdapter>("", AnimationCurve.Linear((0, 0), (1, 1)),
                static (it, value) => it._vertexColors.masterColor = new Color(value, 0, 0));
        adapter.SceneObject.AddComponent<Animator>(it => it.Controller = new AnimatorController().State("grow", clip));
        stage.Run(0.5);
        Assert.Equal(37.5f, ScaleOf(adapter).X, 1);
        Assert.Equal(0.5f, adapter.spriteRenderer!.Color.R, 1);
    }

    [Theory]
    [InlineData(RaycastType.None, false, false, false)]
    [InlineData(RaycastType.Box2D, false, true, true)]
    [InlineData(RaycastType.Sprite, false, true, false)]
    [InlineData(RaycastType.Sprite, true, false, true)]
    public void ThePointerHitsTheBoxOrTheShape(RaycastType type, bool flipped, bool left, bool right)
    {
        // Only the left half of the picture shows anything.
        var texture = Texture.Blank(2, 1);
        texture.SetPixel(0, 0, Color.White);
        var canvas = SceneObject.Rect("canvas");
        canvas.AddComponent<Canvas>();
        Adapter("it", new Vector2(100), canvas.Transform, it =>
            (it.sprite, it.flipX, it.raycastType) = (new Sprite(texture), flipped, type));
        stage.Step();
        Assert.Equal(
            (left, right), (EventSystem.Raycast(new Vector2(70, 100)) is not null, EventSystem.Raycast(new Vector2(130, 100)) is not null));
    }

    [Fact]
    public void ASceneBuiltBeforeItIsLoadedTakesThePointer()
    {
        var clicks = 0;
        SceneManager.Register("built", _ =>
        {
            var canvas = SceneObject.Rect("canvas");
            canvas.AddComponent<Canvas>();
            var picture = Adapter("picture", new Vector2(100), canvas.Transform, it => it.raycastType = RaycastType.Box2D);
            Assert.Empty(picture.Transform.Children);
            picture.SceneObject.AddComponent<BaseButtonNonUi>(it => it.onClick.AddListener(() => clicks++));
        });
        SceneManager.Load("built");
        stage.Step();
        stage.Click("picture");
        Assert.Equal(1, clicks);

        stage.Find("picture").GetComponent<SpriteRendererUIAdapter>()!.drawMode = SpriteDrawMode.Sliced;
        stage.Step();
        stage.Click("picture");
        Assert.Equal(2, clicks);
        Assert.Equal(
            Vector2.One, Assert.IsType<BoxCollider2D>(Assert.Single(stage.Find("picture").GetComponentsInChildren<Collider2D>())).Size);
    }
}
