/*
 * Hides an object while the left button is held and shows it again after a delay. The pointer
 * handlers only keep isHeld up to date; OnUpdate turns it and the time of the last touch into the
 * object's active state.
 */
namespace Zivazo;

/// <summary>Hides an object while the screen is being touched, and for a while after that.</summary>
public sealed class DisableOnClick : Component
{
    /// <summary>Real seconds.</summary>
    public float ReEnableDelay;

    public SceneObject objectToDisable = null!;

    double lastInteraction;
    bool isHeld;

    protected override void OnEnable()
    {
        lastInteraction = Time.RealtimeSinceStartup;
        EventSystem.PointerPressed += Press;
        EventSystem.PointerReleased += Release;
    }

    protected override void OnDisable()
    {
        EventSystem.PointerPressed -= Press;
        EventSystem.PointerReleased -= Release;
        // A release while disabled goes unheard, and a stale true would keep the object hidden
        // afterwards.
        isHeld = false;
    }

    protected override void OnUpdate()
    {
        if (isHeld)
            lastInteraction = Time.RealtimeSinceStartup;
        // The delay matters only for a hidden object: released at second 10 with a delay of 2, it
        // returns at 12.
        objectToDisable.SetActive(!isHeld && (objectToDisable.ActiveSelf || Time.RealtimeSinceStartup - lastInteraction >= ReEnableDelay));
    }

    void Press(PointerEvent e) => isHeld |= e.Button == PointerButton.Left;

    void Release(PointerEvent e) => isHeld &= e.Button != PointerButton.Left;
}
