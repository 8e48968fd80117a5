using System.Numerics;
using Harbinet.Engine;
using Harbinet.FoundationEngine;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class OrientationAdapterTests : IDisposable
{
    readonly HeadlessStage stage = new(1080, 1920);

    public void Dispose() => stage.Dispose();

    static void Measure() => new SceneObject("orientation").AddComponent<OrientationManager>();

    [Fact]
    public void ObjectsSwapAtOnceAndParentsOneFrameLater()
    {
        var (upright, across) = (SceneObject.Rect("upright"), SceneObject.Rect("across"));
        new SceneObject("swap").AddComponent<DualSceneObject>(it => (it.portrait, it.landscape) = (upright, across));
        Assert.False(upright.ActiveSelf);
        Assert.False(across.ActiveSelf);

        var moved = SceneObject.Rect("moved").RectTransform!;
        var homes = new[] { SceneObject.Rect("home P").Transform, SceneObject.Rect("home L").Transform };
        SceneObject.Rect("first", homes[1]);
        new SceneObject("mover").AddComponent<DualParent>(it =>
        {
            it.targetTransform = moved;
            it.portrait = new ParentTarget { transform = homes[0], scale = Vector3.One };
            it.landscape = new ParentTarget { transform = homes[1], offset = new Vector3(5, 6, 0), scale = new Vector3(2) };
        });
        Measure();
        stage.Step();
        stage.Step();
        Assert.True(upright.ActiveSelf);
        Assert.False(across.ActiveSelf);
        Assert.Same(homes[0], moved.Parent);

        stage.Resize(1920, 1080);
        stage.Step();
        Assert.False(upright.ActiveSelf);
        Assert.True(across.ActiveSelf);
        Assert.Same(homes[0], moved.Parent);
        stage.Step();
        Assert.Equal((homes[1], 0, new Vector3(5, 6, 0), new Vector3(2)),
            (moved.Parent, moved.SiblingIndex, moved.LocalPosition, moved.LocalScale));
    }

    [Fact]
    public void RectangleLiesAcrossItsParent()
    {
        var parent = SceneObject.Rect("parent").RectTransform!;
        parent.SetSize(new Vector2(400, 1000));
        RectTransform Reference(float turned)
        {
            var made = SceneObject.Rect($"turned {turned}", parent, active: false).RectTransform!;
            made.Stretch();
            made.LocalRotation = turned;
            return made;
        }

        Measure();
        stage.Step();
        var target = SceneObject.Rect("target", parent);
        target.AddComponent<DualRotatedRectTransform>(it => (it.portrait, it.landscape) = (Reference(0), Reference(-90)));
        stage.Run(0.1);
        Assert.Equal(new Vector2(100), target.RectTransform!.Size);
        stage.Resize(1920, 1080);
        stage.Run(0.1);
        Assert.Equal((new Vector2(1000, 400), -90), (target.RectTransform.Size, target.RectTransform.LocalRotation));
    }

    /// <summary>The reference is moved one frame after the turn, when the object has already taken its place.</summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 70)]
    public void ObjectFollowsWhatSettlesLate(bool delayed, float expected)
    {
        Measure();
        stage.Step();
        var dual = SceneObject.Rect("panel", SceneObject.Rect("parent").Transform).AddComponent<DualRectTransform>();
        dual.Initialize();
        if (delayed)
            dual.SceneObject.AddComponent<DualRectTransformDelayedUpdate>();
        stage.Resize(1920, 1080);
        stage.Step();
        stage.Step();
        dual.landscape!.AnchoredPosition = new Vector2(70, 0);
        stage.Step();
        Assert.Equal(expected, dual.Target!.AnchoredPosition.X);
        stage.Run(0.1);
        dual.landscape.AnchoredPosition = Vector2.Zero;
        stage.Run(0.1);
        Assert.Equal(expected, dual.Target.AnchoredPosition.X);
    }

    [Fact]
    public void CamerasSeeMoreUprightThanAcross()
    {
        var camera = new SceneObject("camera").AddComponent<Camera>();
        var size = new SceneObject("size").AddComponent<CameraSizeSwitchOnOrientationChanged>();
        Measure();
        stage.Step();
        Assert.Equal(7, camera.OrthographicSize);
        stage.Resize(1920, 1080);
        stage.Step();
        Assert.Equal(4, camera.OrthographicSize);
        size.Enabled = false;
        Assert.Equal(640, camera.OrthographicSize);
        size.Enabled = true;
        Assert.Equal(4, camera.OrthographicSize);
    }

    [Fact]
    public void ObjectStaysOnAPointOfAnother()
    {
        var target = SceneObject.Rect("target").RectTransform!;
        target.SetSize(new Vector2(200, 100));
        var follower = SceneObject.Rect("follower");
        follower.AddComponent<DualAnchorToRectTransform>(it =>
        {
            it.targetPortrait = target;
            it.targetPivotPortrait = Vector2.One;
            it.pivotPortrait = Vector2.Zero;
            it.offsetPortrait = new Vector2(0, 5);
        });
        target.AnchoredPosition = new Vector2(300, 0);
        stage.Step();
        Assert.Equal(new Vector3(400, 55, 0), follower.Transform.Position);
        World.DrawingDone();
        stage.Step();
        Assert.False(World.DrawingNeeded);
    }
}
