namespace Harbinet.Events.Adventure;

public enum TutorialBalloonType
{
    StartAdventure = 0,
    RedeemPrize = 1,
    AttemptsExplain = 2,
    AttemptsFinished = 3,
    PurchaseAttempt = 4,
}

/// <summary>What the player has been told already: the lessons once for ever, each step's prize once in every edition.</summary>
public sealed class TutorialData
{
    static readonly Dictionary<TutorialBalloonType, PersistentBool> TutorialBalloonMap =
        Enum.GetValues<TutorialBalloonType>()
            .ToDictionary(
                static type => type,
                static type => new PersistentBool(Preferences.Everywhere($"[AdventureDataGetter]Tutorial{type}"), false));

    static readonly PersistentString CachedInteraction = new("[AdventureDataGetter]interaction", "");
    static readonly Dictionary<int, PersistentBool> StepPrizeBalloonMap = [];

    public TutorialData(int stepCount, string iterationId)
    {
        StepPrizeBalloonMap.Clear();
        for (var index = 0; index < stepCount; index++)
            StepPrizeBalloonMap[index] = new PersistentBool($"[AdventureDataGetter]StepPrize{index}", false);
        BeginIteration(iterationId);
    }

    public bool this[TutorialBalloonType type]
    {
        get => TutorialBalloonMap[type].Value;
        set => TutorialBalloonMap[type].Value = value;
    }

    public bool this[int stepIndex]
    {
        get => StepPrizeBalloonMap[stepIndex].Value;
        set => StepPrizeBalloonMap[stepIndex].Value = value;
    }

    /// <summary>
    /// In another edition of the adventure the prizes are shown again, also in a game that has stayed open since the last.
    /// </summary>
    public void BeginIteration(string iterationId)
    {
        if (CachedInteraction.Value == iterationId)
            return;
        ClearStepPrizeShown();
        CachedInteraction.Value = iterationId;
    }

    public void ClearStepPrizeShown()
    {
        foreach (var flag in StepPrizeBalloonMap.Values)
            flag.Value = false;
    }
}
