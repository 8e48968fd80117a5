using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using static Harbinet.Ui.Kit.Kit;

namespace Harbinet.Events;

/// <summary>The race's horse, moved by its animator's triggers.</summary>
public sealed class HorseTemplateController : Component
{
    public Animator horseAnimator = null!;

    [SceneTemplate("race-horse")]
    internal static Element Build() => Picture("race/horse-idle").With<Animator>().With<HorseTemplateController>(
        static horse => horse.horseAnimator = horse.GetComponent<Animator>()!);
}
