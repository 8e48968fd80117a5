using System.Globalization;
using Harbinet.Foundation;

namespace Harbinet.Competition;

/// <summary>A set of goals that comes back, by the device's clock.</summary>
public sealed class PersonalGoalsConfig
{
    public string _id = "";
    public string startDate = "";

    /// <summary>In milliseconds.</summary>
    public int duration;

    public bool repeatable;
    public int priority;
    public string filter = "";

    [Stored] List<PersonalGoalsStep> personalGoalsSteps = [];

    public string Id => _id;
    public IReadOnlyList<IGoalsStep> GoalsSteps => personalGoalsSteps;

    public bool IsActive => priority >= 0 && DateTime.Now > Start && (repeatable || DateTime.Now < EndOfIteration(0));

    DateTime Start => DateTime.Parse(startDate, CultureInfo.CurrentCulture);

    public int GetAvailablePrizesCountForScore(int score) => personalGoalsSteps.Count(step => step.unlockPoints <= score);

    public bool HasStep(PersonalGoalsStep step) => personalGoalsSteps.Contains(step);

    public DateTime EndOfIteration(int? iteration = null) =>
        iteration is { } number ? Start.AddMilliseconds((long)duration * (number + 1)) : DateTime.Now;
}
