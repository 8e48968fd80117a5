using Harbinet.Engine;
using ZivazoV2;

namespace Harbinet.Tools;

/// <summary>The way of a rigged player through the lesson.</summary>
public static class LessonRoad
{
    const double Thought = 0.3;

    static readonly string[] WaysOn = ["learn-Zivazo", "lesson-next", "tapping-hand", "continue", "open", "Continue", "Tap to continue"];

    /// <summary>From a new player's first screen.</summary>
    public static Lesson BeginLesson(this GameRig rig, string mode)
    {
        rig.WaitFor("TutorialChooser");
        rig.Click($"learn-{mode}");
        rig.WaitForCards();
        return SceneManager.FindComponent<Lesson>()!;
    }

    /// <summary>Waits until the host has spoken.</summary>
    public static LessonStep NextStep(this GameRig rig, Lesson lesson)
    {
        rig.RunUntil(() => lesson.Shown is not null, frame: MatchRoad.LongFrame);
        rig.Run(0.5, MatchRoad.LongFrame);
        return lesson.Shown!;
    }

    /// <summary>Presses what the hand points at until the step is done.</summary>
    public static void Obey(this GameRig rig, Lesson lesson)
    {
        if (lesson.Shown is not { } step)
            return;
        rig.RunUntil(() => lesson.Shown != step, within: 5, () => rig.PressOver(step.IsOnlyRead ? "lesson-next" : "tapping-hand"), Thought);
    }

    /// <summary>Presses whatever leads on, from the first screen to the tour of the home, until something of that name shows.</summary>
    public static void GoOnAsANewPlayer(this GameRig rig, string until) => rig.RunUntil(() => rig.Shows(until), within: 300, () =>
    {
        if (Array.Find(WaysOn, rig.Shows) is { } name)
            rig.PressOver(name);
    }, Thought);

    /// <summary>To the points of the deal; gives the keys of the steps that were shown.</summary>
    public static List<string> FollowLesson(this GameRig rig, Lesson lesson, Action<LessonStep>? eachStep = null)
    {
        List<string> keys = [];
        LessonStep step;
        do
        {
            keys.Add((step = rig.NextStep(lesson)).Key);
            eachStep?.Invoke(step);
            rig.Obey(lesson);
        }
        while (step.Moment != GuideMoment.DealOver);
        rig.Run(1, MatchRoad.LongFrame);
        return keys;
    }

    /// <summary>The press goes to whatever lies there: the hand itself takes none.</summary>
    static void PressOver(this GameRig rig, string name)
    {
        var at = rig.Find(name).RectTransform!;
        var point = at.TransformPoint(at.Rect.Center);
        PointerInput.Move(point.X / Screen.Density, (Screen.Height - point.Y) / Screen.Density);
        PointerInput.Press();
        PointerInput.Release();
    }
}
