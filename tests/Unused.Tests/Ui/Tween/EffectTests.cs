using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class EffectTests : IDisposable
{
    readonly HeadlessStage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void EndlessEffectsRunOnceHoweverOftenTheyAreEnabled()
    {
        var place = SceneObject.Rect("lamp");
        place.AddComponent<Image>(it => it.Material = EffectMaterials.Glow());
        var (glow, shine, light) = (place.AddComponent<GlowAnimationController>(), place.AddComponent<ShineAnimation>(),
            SceneObject.Rect("card").AddComponent<ShineEffect>());
        for (var i = 0; i < 4; i++)
        {
            light.DOEffectFactor(1, repeat: true);
            stage.Run(0.1);
            shine.Enabled = glow.Enabled = false;
            shine.Enabled = glow.Enabled = true;
        }

        stage.Run(0.1);
        Assert.Equal(2, Tweens.ActiveCount);
        EngineObject.Destroy(place);
        EngineObject.Destroy(light.SceneObject);
        stage.Run(0.1);
        Assert.Equal(0, Tweens.ActiveCount);
    }

    [Theory]
    [InlineData(0.1f, "first", "wave")]
    [InlineData(0.4f, "second", "yawn")]
    [InlineData(0.9f, "third", "idle")]
    [InlineData(1f, "third", "idle")]
    public void DrawsFollowTheWeights(float drawn, string trigger, string clip)
    {
        var node = new ProbabilityStateMachineNode(new("first", 0.2f, 1, 2), new("second", 0.3f, 1, 2), new("third", 0.5f, 1, 2));
        Assert.Equal(trigger, node.Draw(drawn).trigger);
        var animations = new SceneObject("cook").AddComponent<RandomizedAnimations>(it =>
            (it.idleClip, it.clips) = (new("idle"), [new(new("wave"), 0.3f), new(new("yawn"), 0.3f)]));
        Assert.Equal(clip, animations.PickAnimationName(drawn));
    }
}
