using System.Numerics;
using Harbinet.Engine;

namespace Harbinet.Tests.SpriteMesh;

public sealed class ButtonNonUiTests : IDisposable
{
    readonly HeadlessStage stage = new(400, 400);

    public void Dispose() => stage.Dispose();

    static string[] States => ["Start", "Highlighted", "Idle", "Pressed", "Disabled"];

    [Fact]
    public void TheAnimatorFollowsThePointerWhileTheButtonIsUsable()
    {
        var at = SceneObject.Rect("button");
        var controller = new AnimatorController();
        foreach (var state in States)
            controller.State(state);
        foreach (var state in States[1..])
            controller.Go(null, state, state);
        var animator = at.AddComponent<Animator>(it => it.Controller = controller);
        var button = at.AddComponent<ButtonNonUi>();
        var clicks = 0;
        button.onClick.AddListener(() => clicks++);

        After(() => button.OnPointerEnter(new PointerEvent()), "Highlighted");
        After(() => button.OnPointerDown(new PointerEvent()), "Pressed");
        After(() => button.OnPointerExit(new PointerEvent()), "Idle");
        After(() => button.Interactable = false, "Disabled");
        After(() => button.OnPointerEnter(new PointerEvent()), "Disabled");
        button.OnPointerClick(new PointerEvent());
        Assert.Equal(0, clicks);
        After(() => button.Interactable = true, "Idle");
        button.OnPointerClick(new PointerEvent());
        Assert.Equal(1, clicks);

        void After(Action action, string state)
        {
            action();
            stage.Step();
            Assert.Equal(state, animator.CurrentState.Name);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheHitAreaStaysWithinItsBoundsAndItsScene(bool disableOnNonActiveScene)
    {
        var at = SceneObject.Rect("area");
        (at.RectTransform!.Pivot, at.RectTransform.SizeDelta) = (Vector2.Zero, new Vector2(200, 100));
        var area = at.AddComponent<InvisibleRaycaster>(it =>
            (it.bounds.bottom, it.bounds.left, it.disableOnNonActiveScene) = (10, 20, disableOnNonActiveScene));
        Assert.Equal((new Vector2(180, 90), new Vector2(110, 55)), (area.collider.Size, area.collider.Offset));

        var own = SceneManager.ActiveScene;
        SceneManager.Register("other", _ => { });
        SceneManager.ActiveScene = SceneManager.Load("other", additive: true);
        Assert.Equal(!disableOnNonActiveScene, area.collider.Enabled);
        SceneManager.ActiveScene = own;
        Assert.True(area.collider.Enabled);
    }
}
