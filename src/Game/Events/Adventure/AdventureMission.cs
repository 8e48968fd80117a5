namespace Harbinet.Events.Adventure;

/// <summary>The mission of the current step, with the values that the screens last showed, so that they can move from there.</summary>
public sealed class MissionData
{
    public MissionData(string missionId, int targetScore, int currentScore, int maxAttempts, int currentAttempts, string descriptionKey,
        int? previousScore = null, int? previousAttempts = null)
    {
        (MissionId, DescriptionKey) = (missionId, descriptionKey);
        // A new mission begins at nothing, whatever the former one had come to.
        (TargetScore, CurrentScore, PreviousScore) = (targetScore, currentScore, Math.Min(previousScore ?? currentScore, currentScore));
        (MaxAttempts, CurrentAttempts, PreviousAttempts) = (maxAttempts, currentAttempts, previousAttempts ?? currentAttempts);
    }

    public string MissionId { get; }

    /// <summary>A text that takes the target as {0}.</summary>
    public string DescriptionKey { get; }

    public int TargetScore { get; }

    public int CurrentScore { get; }

    public int MaxAttempts { get; }

    /// <summary>The attempts that are used up.</summary>
    public int CurrentAttempts { get; }

    public int PreviousScore { get; set; }

    public int PreviousAttempts { get; set; }

    public bool IsAttemptsChanged => PreviousAttempts != CurrentAttempts;

    public void SavePreviousValues() => (PreviousScore, PreviousAttempts) = (CurrentScore, CurrentAttempts);
}
