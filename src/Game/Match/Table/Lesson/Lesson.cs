using System.Collections;

namespace ZivazoV2;

/// <summary>Takes the learner through <see cref="LessonScript"/>, each step when the table comes to its moment.</summary>
public sealed class Lesson : TableGuide
{
    /// <summary>A learner needs longer to see who has won a trick, and why.</summary>
    const float TrickSeconds = 0.9f;

    LessonStep[]? steps;
    LessonView view = null!;
    int done;

    /// <summary>Nothing between two steps.</summary>
    public LessonStep? Shown { get; private set; }

    protected override void OnWakeUp()
    {
        Table.HasClock = false;
        view = LessonView.Create(Table);
    }

    public override IEnumerator Explain(GuideMoment moment, Func<bool> isAsking)
    {
        if (moment == GuideMoment.TrickOver)
            yield return new WaitForSeconds(TrickSeconds);
        steps ??= LessonScript.For(Game.GameState.gameMode);
        if (done == steps.Length || steps[done].Moment != moment)
            yield break;
        var step = steps[done];
        // The table may ask twice for one card, and the second time finds it played.
        if (!step.IsOnlyRead && !isAsking())
            yield break;

        Shown = step;
        view.Show(step, ++done, steps.Length);
        yield return new WaitUntil(() => step.IsOnlyRead ? view.IsRead : !isAsking());
        view.Hide();
        Shown = null;
        // A panel that follows at once would keep the host in its blurred picture of the table.
        if (step.IsOnlyRead)
            yield return new WaitForSeconds(LessonView.HideSeconds);
    }
}
