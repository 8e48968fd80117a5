using Harbinet.Engine;
using ZivazoV2;

namespace Harbinet.Tools;

/// <summary>The way of a rigged player through the lesson.</summary>
public static class LessonRoad
{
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
        rig.RunUntil(() => lesson.Shown != step, within: 5, Press, frame: 0.3);

        void Press()
        {
            var at = rig.Find(step.IsOnlyRead ? "lesson-next" : "tapping-hand").RectTransform!;
            var point = at.TransformPoint(at.Rect.Center);
            PointerInput.Move(point.X / Screen.Density, (Screen.Height - point.Y) / Screen.Density);
            PointerInput.Press();
            PointerInput.Release();
        }
    }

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
}
