namespace Harbinet.Home;

/// <summary>How often the home was entered since the start.</summary>
public sealed class HomeEnterCounter
{
    int enteredTimes;

    public int GetIncreasedEnterTimes() => ++enteredTimes;

    public int GetEnterTimes() => enteredTimes;

    public void ResetEnteredTimes() => enteredTimes = 0;
}

public sealed class HomeEnteredTimeResetter : AppLoadingOperation
{
    public override void Run()
    {
        ServiceLocator.HomeEnterCounter.ResetEnteredTimes();
        Completed = true;
    }
}
