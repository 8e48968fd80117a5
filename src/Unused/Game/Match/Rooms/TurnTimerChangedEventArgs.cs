/// <summary>A turn's count-down has moved on; all values are seconds.</summary>
public sealed class TurnTimerChangedEventArgs(int newValue, int oldValue, int timerStartingValue) : EventArgs
{
    public int newValue { get; } = newValue;
    public int oldValue { get; } = oldValue;
    public int timerStartingValue { get; } = timerStartingValue;
}
