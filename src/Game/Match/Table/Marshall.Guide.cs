using System.Collections;

namespace ZivazoV2;

// The lesson, or the hints of the first matches: whichever guide the scene has put on the table.
public sealed partial class Marshall
{
    TableGuide? guide;

    void SetUpGuide(int ftueMatchAmount, int ftueDisplayDuration)
    {
        guide = GetComponent<TableGuide>();
        guide?.BeginDeal(game!, myIndex);
        (guide as MatchHints)?.Limit(ftueMatchAmount, ftueDisplayDuration);
    }

    /// <summary>A learner has all the time there is.</summary>
    void Guide(GuideMoment moment)
    {
        if (guide is not null)
            queue.Add(nameof(Guide), () => Explain(moment), timeOut: double.PositiveInfinity);
    }

    IEnumerator Explain(GuideMoment moment)
    {
        if (guide is not null && !IsPlayedFor)
            yield return guide.Explain(moment, () => IsAsking);
    }
}
