using System.Collections;

namespace Zivazo;

/// <summary>Repeats its action while it is held, faster and with more at once the longer that lasts.</summary>
public sealed class RepeatButton : Component, IPointerDownHandler, IPointerUpHandler, IPointerExitHandler, ISubmitHandler
{
    public SceneEvent trigger = new();
    public SceneEvent startTriggering = new();
    public SceneEvent stopTriggering = new();

    /// <summary>Seconds until the next burst, by the time axis that each burst moves on.</summary>
    public AnimationCurve triggerCurve = AnimationCurve.Linear((0, 0.3f), (1, 0.08f));

    /// <summary>How often a burst acts, on the same axis.</summary>
    public AnimationCurve donationCurve = AnimationCurve.Linear((0, 1), (1, 1), (3, 10));

    public float step = 0.05f;

    /// <summary>The phrase that tells why the button can't be used.</summary>
    public string buttonDisabledKey = "";

    float cumulatedTime;
    bool isPressed;

    public bool Interactable { get; set; } = true;

    public void OnPointerDown(PointerEvent e)
    {
        if (e.Button == PointerButton.Left)
            StartTriggering();
    }

    public void OnPointerUp(PointerEvent e) => StopTriggering();

    public void OnPointerExit(PointerEvent e) => StopTriggering();

    /// <summary>A key acts once.</summary>
    public void OnSubmit()
    {
        StartTriggering();
        StopTriggering();
    }

    protected override void OnDisable() => StopTriggering();

    void StartTriggering()
    {
        isPressed = true;
        if (!Interactable)
        {
            if (buttonDisabledKey.Length > 0)
                ToastManager.ShowLocalized(buttonDisabledKey, ToastType.Wait);
            return;
        }

        startTriggering.Invoke();
        trigger.Invoke();
        StartRoutine(DoTrigger());
    }

    void StopTriggering()
    {
        // The pointer also leaves without having pressed.
        if (!isPressed)
            return;
        isPressed = false;
        stopTriggering.Invoke();
        StopAllRoutines();
        cumulatedTime = 0;
    }

    IEnumerator DoTrigger()
    {
        while (true)
        {
            yield return new WaitForSeconds(GetNextTime());
            var times = MathF.Round(donationCurve.Evaluate(cumulatedTime), MidpointRounding.ToEven);
            for (var i = 0; i < times; i++)
                trigger.Invoke();
        }
    }

    float GetNextTime()
    {
        cumulatedTime += step;
        return triggerCurve.Evaluate(cumulatedTime);
    }
}
