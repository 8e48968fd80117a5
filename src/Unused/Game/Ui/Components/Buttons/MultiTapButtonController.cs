using System.Collections;

namespace Zivazo;

/// <summary>Counts the clicks on its button and reports them together, once there was a pause.</summary>
public sealed class MultiTapButtonController : Component
{
    /// <summary>Seconds without a click before the report.</summary>
    public float timeForResult = 1;

    public SceneEvent<int> asyncronousResult = new();

    /// <summary>Off, the owner reads and resets the count.</summary>
    public bool sendResultWithEvent = true;

    Button? _btn;
    Routine? waitRoutine;

    public int TapCount { get; private set; }

    public void ResetCount() => TapCount = 0;

    protected override void OnEnable() => ListenWhileEnabled((_btn ??= GetComponent<Button>()!).OnClick, OnClick);

    void OnClick()
    {
        TapCount++;
        if (!sendResultWithEvent)
            return;
        waitRoutine?.Stop();
        waitRoutine = StartRoutine(Report());
    }

    IEnumerator Report()
    {
        yield return new WaitForSeconds(timeForResult);
        var count = TapCount;
        TapCount = 0;
        asyncronousResult.Invoke(count);
    }
}
