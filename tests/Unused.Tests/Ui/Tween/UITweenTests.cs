using System.Numerics;
using Harbinet.Engine;
using Harbinet.TweenLibrary;

namespace Harbinet.Tests.Ui;

public sealed class UITweenTests : IDisposable
{
    readonly HeadlessStage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void ButtonIsPunchedOnceForEachClickAndKeepsItsSize()
    {
        var place = SceneObject.Rect("button");
        var button = place.AddComponent<Button>();
        var punches = 0;
        var grow = place.AddComponent<UITweenScale>(it => it.uiTweenSequence = new(
            TweenActivationEvent.Custom, new UITweenScaleData(0.3f, AnimationCurve.Linear((0, 0), (1, 1)), 0, Vector3.One)));
        var punch = place.AddComponent<UITweenPunchScale>(it => it.uiTweenSequence = new(
            TweenActivationEvent.Custom, new UITweenPunchScaleData(0.3f, punchMagnitude: new Vector3(0.5f)))
        {
            ResetInitialValueOnKill = true, TweenPlayEvent = () => punches++,
        });
        place.AddComponent<UITweenButton>(it => (it.button, it.uiTweenButtonScale, it.uiTweenButtonPunchScale) = (button, grow, punch));
        stage.Run(0.1);
        place.SetActive(false);
        place.SetActive(true);
        stage.Run(0.1);
        button.OnSubmit();
        stage.Run(0.5);
        Assert.Equal((0, 1f), (punches, place.Transform.LocalScale.X));

        button.OnSubmit();
        stage.Run(0.1);
        button.OnSubmit();
        stage.Run(0.5);
        Assert.Equal((2, 1f), (punches, place.Transform.LocalScale.X));
    }
}
