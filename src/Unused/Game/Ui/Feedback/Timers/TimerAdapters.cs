using Harbinet.MVVM;

namespace Zivazo;

/// <summary>Starts the timer on its object with a date from a view model; a past date changes nothing.</summary>
public sealed class TimerFromStringAdapter : BaseDataReceiver<string>
{
    public override void OnDataReceived(string? value)
    {
        var date = value.ToDateTime();
        if (!Application.IsPlaying || ServiceLocator.NowProvider.UtcNow >= date)
            return;
        var timer = GetComponent<TimerController>()!;
        timer.Initialize(date, reset: true);
        timer.StartTimer(GetComponent<TextLabel>()!);
    }
}

/// <summary>Makes the value the only thing that happens when the timer on its object ends.</summary>
public sealed class ActionForTimerEnded : BaseDataReceiver<Action>
{
    public override void OnDataReceived(Action? value)
    {
        var ended = GetComponent<TimerController>()!.OnEndTimer;
        ended.RemoveAllListeners();
        if (value is not null)
            ended.AddListener(value);
    }
}
