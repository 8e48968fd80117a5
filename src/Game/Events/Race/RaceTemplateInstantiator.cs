using System.Collections;

namespace Harbinet.Events;

/// <summary>Puts the race's horse into a screen and starts its motion.</summary>
public sealed class RaceTemplateInstantiator : Component
{
    public Transform? templateSocket;
    public float scaleFactor = 1;

    /// <summary>A <see cref="RaceConfig.HorseTrigger"/>.</summary>
    public string trigger = "";

    public float delay = 0.1f;
    public bool setTrigger = true;
    public SceneEvent<Animator> animatorInstatiatedEvent = new();
    public SceneEvent OnAssetLoaded = new();

    HorseTemplateController? templateInstance;

    public HorseTemplateController? TemplateInstance => templateInstance;

    protected override void OnStart() => StartRoutine(Place());

    IEnumerator Place()
    {
        if (!templateSocket.IsPresent())
            yield break;
        OnAssetLoaded.Invoke();
        if (!templateInstance.IsPresent())
        {
            var horse = ServiceLocator.RaceManager.ConfigOrPackaged.HorseTemplate.Build(templateSocket);
            (horse.Transform.LocalScale, horse.Transform.LocalPosition) = (new Vector3(scaleFactor), Vector3.Zero);
            templateInstance = horse.GetComponentInChildren<HorseTemplateController>();
            templateInstance?.horseAnimator.SetTrigger(RaceConfig.HorseTrigger.Idle);
        }

        if (templateInstance is not { } placed)
            yield break;
        if (setTrigger)
        {
            yield return new WaitForSeconds(delay);
            placed.horseAnimator.SetTrigger(trigger);
        }

        animatorInstatiatedEvent.Invoke(placed.horseAnimator);
    }
}
