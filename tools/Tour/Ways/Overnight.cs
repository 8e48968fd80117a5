using System.Text.RegularExpressions;
using Harbinet.App;
using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>
/// Lets time pass at every stop: over midnight, over Sunday night, or over the end of what the screen counts down to, awake or while the
/// computer sleeps. Each stop is walked to anew, and once more when its screen has gone before all three. Nobody may be asked what they
/// didn't ask for, or be led further back than by one step, and nothing may be lost, stay when its time is up, count below zero, or be
/// asked of the server again and again.
/// </summary>
public sealed partial class Overnight : Way
{
    /// <summary>Seconds until whatever follows has followed, and in which all should be quiet after that.</summary>
    const double Settling = 12, Quiet = 6;

    const int CallsWhileQuiet = 3;

    /// <summary>Stands for a stop at which every moment has been tried.</summary>
    const int Done = int.MaxValue;

    static readonly TimeSpan Sleep = TimeSpan.FromHours(5), Before = TimeSpan.FromSeconds(4);

    enum Moment { Midnight, SundayNight, ScreensEnd }

    /// <summary>The first stop is slept through, the second isn't, and so on.</summary>
    public bool SleepsFirst { get; init; }

    public override void Walk(Leg leg, Tour tour)
    {
        for (var (stop, passed) = (0, 0); LetTimePassAt(stop, ref passed, leg, tour);)
            if (passed == Done)
                (stop, passed) = (stop + 1, 0);
    }

    /// <param name="passed">How many of the stop's moments have been tried, before and after.</param>
    /// <returns>False when the leg has fewer stops.</returns>
    bool LetTimePassAt(int wanted, ref int passed, Leg leg, Tour tour)
    {
        var (stops, next) = (0, passed);
        try
        {
            tour.Go(leg, (rig, stop) =>
            {
                if (stops++ != wanted)
                    return;
                next = PassAll(rig, next, isAsleep: (wanted % 2 == 0) == SleepsFirst, stop, tour);
                throw new Enough();
            });
        }
        catch (Enough)
        {
            passed = next;
            return true;
        }

        return false;
    }

    /// <summary>As long as the screen stays, one moment after the other.</summary>
    /// <returns>The moment with which to go on after another walk to the stop.</returns>
    static int PassAll(GameRig rig, int next, bool isAsleep, string stop, Tour tour)
    {
        // Before the first screen there is nothing that could end.
        if (!rig.IsLoaded)
            return Done;
        var (scene, isBack) = (rig.Scene, WayBack());
        var moments = Enum.GetValues<Moment>().Select(moment => (Moment: moment, End: EndOf(rig, moment)))
            .OrderBy(static it => it.End).DistinctBy(static it => Math.Round((it.End - DateTime.UnixEpoch).TotalMinutes)).ToArray();
        for (; next < moments.Length && rig.Scene == scene; next++)
        {
            if (moments[next].End > rig.Server.Now)
                Pass(rig, moments[next].End, isAsleep, isBack, $"{stop} ({moments[next].Moment}{(isAsleep ? ", asleep" : "")})", tour);
        }

        tour.Picture($"{stop}-{next}", rig);
        if (next < moments.Length)
            return next;
        if (rig.Scene == scene && scene.IsPopupName())
        {
            // What lies below has missed it all.
            rig.Press(Key.Escape);
            rig.Run(Settling, 0.1);
            tour.Note($"{stop}, left", [.. rig.Errors, .. WhatIsOver(rig)]);
        }

        return Done;
    }

    static void Pass(GameRig rig, DateTime end, bool isAsleep, Func<string, bool> isBack, string place, Tour tour)
    {
        rig.ForgetErrors();
        var (scene, left) = (rig.Scene, end - rig.Server.Now);
        rig.Skip(isAsleep ? left + Sleep : left > Before ? left - Before : TimeSpan.Zero);
        rig.Run(Settling, 0.1);
        var calls = CallsOf(rig);
        rig.Run(Quiet, 0.1);
        calls = CallsOf(rig) - calls;

        tour.Check(place, rig);
        tour.Note(place,
        [
            .. rig.Scene != scene && !isBack(rig.Scene) ? [$"'{scene}' has become '{rig.Scene}'"] : (string[])[],
            .. calls > CallsWhileQuiet ? [$"{calls} calls in {Quiet} s"] : (string[])[],
            .. rig.Active<TextLabel>().Where(static label => BelowZero().IsMatch(label.Text ?? ""))
                .Select(static label => $"below zero: {label.Text}"),
            .. WhatIsOver(rig),
            .. rig.IsLoaded ? rig.Differences() : [],
        ]);
    }

    static IEnumerable<string> WhatIsOver(GameRig rig) =>
        rig.Active<TextLabel>().Where(static label => IsOver().IsMatch(label.Text ?? "") && IsInFront(label))
            .Select(static label => $"still there at {label.Text}: {Flaws.PlaceOf(label)}");

    static DateTime EndOf(GameRig rig, Moment moment)
    {
        var now = rig.Server.Now;
        if (moment == Moment.SundayNight)
            return now.Date.AddDays(7 - ((int)now.DayOfWeek + 6) % 7);
        // The first that the player sees.
        var ends = moment == Moment.Midnight ? [] : SceneManager.ActiveScene.Roots
            .SelectMany(static root => root.GetComponentsInChildren<TimerController>())
            .Where(static timer => timer.IsExecuting).Select(static timer => timer.TotalSeconds);
        return ends.Any() ? now.AddSeconds(ends.Min()) : now.Date.AddDays(1);
    }

    /// <summary>Tells whether the player would be on a scene if the screen that is in front now had been closed.</summary>
    static Func<string, bool> WayBack()
    {
        var navigation = ServiceLocator.NavigationSystem;
        var screen = NavigationSystem.GetActiveSceneController();
        // A screen to which no way leads back lies over the last one that has one.
        var below = screen is { RegisterToNavigationHistory: false } ? navigation.PreviouSceneName ?? "" : navigation.NavigateBackTarget();
        // Some screens take the question for the player's answer, so it is asked only when they have gone.
        return scene => scene == below || Back() is { BackBehaviour: BackBehaviour.Redirect } back && back.RedirectedScene == scene;

        BackButtonData? Back() =>
            screen?.GetBackData() is { BackBehaviour: BackBehaviour.Custom } ? screen.GetBackCustomData() : screen?.GetBackData();
    }

    static bool IsInFront(TextLabel label) =>
        label.SceneObject.Scene == SceneManager.ActiveScene && Flaws.IsSeen(label) && label.Transform.LossyScale.X > 0
        && new Rect(0, 0, Screen.Width, Screen.Height).Contains(HeadlessStage.ScreenPointOf(label.SceneObject));

    static int CallsOf(GameRig rig) => rig.Logged.Count(static line => line.Contains("SEND", StringComparison.Ordinal));

    [GeneratedRegex(@"(^|[\s>])[-−]\d+(?![\d]*\s?%)")]
    private static partial Regex BelowZero();

    [GeneratedRegex(@"(^|[\s>])(0\s?s\b|00:00:00)")]
    private static partial Regex IsOver();

    sealed class Enough : Exception;
}
