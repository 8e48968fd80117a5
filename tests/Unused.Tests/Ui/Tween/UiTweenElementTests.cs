using System.Numerics;
using Harbinet.Engine;
using Harbinet.Scripts.UIElementTween;

namespace Harbinet.Tests.Ui;

public sealed class UiTweenElementTests : IDisposable
{
    readonly HeadlessStage stage = new();

    public void Dispose() => stage.Dispose();

    static T Build<T>(string name, TweenPresetEnum preset = TweenPresetEnum.None, Vector2 at = default, Transform? parent = null)
        where T : UiTween, new()
    {
        var place = SceneObject.Rect(name, parent);
        place.RectTransform!.AnchoredPosition = at;
        place.AddComponent<CanvasGroup>();
        place.AddComponent<Button>();
        return place.AddComponent<T>(it => it.tweenPreset = preset);
    }

    void TurnOnAndOff(Component element)
    {
        for (var i = 0; i < 6; i++)
        {
            stage.Run(0.07);
            element.SceneObject.SetActive(false);
            element.SceneObject.SetActive(true);
        }
    }

    [Fact]
    public void ButtonShownOftenPopsOnceForAClickAndNeverGrows()
    {
        var button = Build<UiTweenButton>("button", TweenPresetEnum.ButtonInitialPop);
        var clicks = 0;
        button.onClickCallbackAction.AddListener(() => clicks++);
        TurnOnAndOff(button);
        for (var i = 0; i < 4; i++)
        {
            button.GetComponent<Button>()!.OnSubmit();
            stage.Run(0.03);
        }

        stage.Run(1);
        Assert.Equal((4, Vector3.One), (clicks, button.Transform.LocalScale));
    }

    [Fact]
    public void EndlessMovementStartsWhereTheElementStoodAndEndsWithIt()
    {
        var moving = SceneObject.Rect("moving");
        moving.RectTransform!.AnchoredPosition = new Vector2(10, 0);
        moving.AddComponent<UiTweenMovingObject>(it =>
        {
            it.tweenPreset = TweenPresetEnum.MoveOnStart;
            it.relativeFinalPostion = new Vector2(0, 50);
            it.duration = 1;
            it.repeatMovement = true;
        });
        TurnOnAndOff(moving.RectTransform);
        stage.Run(0.05);
        Assert.Equal(1, Tweens.ActiveCount);
        stage.Run(0.93);
        Assert.InRange(moving.RectTransform.AnchoredPosition.Y, 45, 50);
        EngineObject.Destroy(moving);
        stage.Run(0.05);
        Assert.Equal(0, Tweens.ActiveCount);
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(0.05, true)]
    public void AppearingTellsItsEndOnce(double seconds, bool isCutShort)
    {
        var panel = Build<UiTweenFadeablePanel>("panel");
        var (starts, ends) = (0, 0);
        panel.StartEffect(new TweenArgs(UIActionTween.PopupAndGetVisible, () => starts++, () => ends++));
        stage.Run(seconds);
        Assert.Equal(isCutShort ? 0 : 1, ends);
        EngineObject.Destroy(panel.SceneObject);
        stage.Run(0.1);
        Assert.Equal((1, 1), (starts, ends));
    }

    [Fact]
    public void ListAppearsFromTopToBottomAndFromLeftToRight()
    {
        var listener = SceneObject.Rect("list").AddComponent<UiAdditionListener_Listable>();
        (string Name, Vector2 At)[] places =
            [("right", new(0, 100)), ("left", new(-50, 100)), ("lost", new(60, 100)), ("low", new(0, 0)), ("top", new(0, 200))];
        var panels = places.Select(place => Build<UiTweenFadeablePanel>(place.Name, at: place.At, parent: listener.Transform)).ToList();
        foreach (var panel in panels)
        {
            panel.GetComponent<CanvasGroup>()!.Alpha = 0;
            panel.SceneObject.AddComponent<UiAddition_Listable>(it => it.listName = "players");
        }

        stage.Step();
        listener.StartListableTweens("players");
        listener.StartListableTweens("nobody");
        EngineObject.Destroy(panels[2].SceneObject);
        var order = new List<string>();
        for (var frame = 0; frame < 60; frame++)
        {
            stage.Step();
            order.AddRange(
                panels.Where(panel => !panel.IsDestroyed && panel.GetComponent<CanvasGroup>()!.Alpha > 0)
                    .Select(panel => panel.Name).Except(order));
        }

        Assert.Equal(["top", "left", "right", "low"], order);
    }
}
