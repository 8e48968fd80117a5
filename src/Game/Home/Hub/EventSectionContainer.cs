namespace Harbinet.Home;

/// <summary>The line above a group of events that says where they stand. It pops in.</summary>
public sealed class EventSectionContainer : Component
{
    public float popDuration = 0.3f;
    public Ease popCurve = Ease.OutBack;

    TextLabel eventType = null!;

    public static Element Build() => SectionHeader(WhiteText("", 38)).Named("section").With<CanvasGroup>()
        .With<EventSectionContainer>(static it => it.eventType = it.GetComponentInChildren<TextLabel>(includeInactive: true)!);

    public void SetData(SpecialEventStatus status, float delay)
    {
        var key = status switch
        {
            SpecialEventStatus.Playable => "event_active",
            SpecialEventStatus.PreVisible => "event_future",
            SpecialEventStatus.ConcludedButRedeemable => "event_concluded",
            SpecialEventStatus.NotAvailable => "ThereAreNoSpecialEvents",
            _ => null,
        };
        if (key is null)
        {
            Destroy(SceneObject);
            return;
        }

        eventType.Text = key.GetLocalization();
        PopEvent(delay);
    }

    public void PopEvent(float delay)
    {
        var group = GetComponent<CanvasGroup>()!;
        Tweens.Kill(Transform);
        (Transform.LocalScale, group.Alpha) = (Vector3.Zero, 0);
        Transform.TweenScale(1, popDuration).SetDelay(delay).SetEase(popCurve);
        group.TweenFade(1, popDuration).SetDelay(delay).SetEase(Ease.Linear).SetTarget(Transform);
    }
}
