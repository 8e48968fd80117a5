using System.Text.RegularExpressions;
using Harbinet.App;
using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>
/// Lets time pass at every stop: over midnight, over Sunday night, or over the end of what the screen counts down to, awake or while the
/// computer sleeps. Each stop is walked to anew, and the six take turns. Nobody may be asked what they didn't ask for, or be led further
/// back than by one step, and nothing may be lost, stay when its time is up, count below zero, or be asked of the server again and again.
/// </summary>
public sealed partial class Overnight : Way
{
    /// <summary>Seconds until whatever follows has followed, and in which all should be quiet after that.</summary>
    const double Settling = 12, Quiet = 6;

    const int CallsWhileQuiet = 3;

    static readonly TimeSpan Sleep = TimeSpan.FromHours(5), Before = TimeSpan.FromSeconds(4);

    enum Moment { Midnight, SundayNight, ScreensEnd }

    /// <summary>With which of the six the first stop begins.</summary>
    public int First { get; init; }

    public override void Walk(Leg leg, Tour tour)
    {
        for (var stop = 0; LetTimePassAt(stop, leg, tour); stop++)
        {
        }
    }

    /// <returns>False when the leg has fewer stops.</returns>
    bool LetTimePassAt(int wanted, Leg leg, Tour tour)
    {
        var stops = 0;
        try
        {
            tour.Go(leg, (rig, stop) =>
            {
                if (stops++ != wanted)
                    return;
                var turn = (First + wanted) % 6;
                Pass(rig, (Moment)(turn / 2), isAsleep: turn % 2 == 1, $"{stop}", tour);
                throw new Enough();
            });
        }
        catch (Enough)
        {
            return true;
        }

        return false;
    }

    static void Pass(GameRig rig, Moment moment, bool isAsleep, string stop, Tour tour)
    {
        // Before the first screen there is nothing that could end.
        if (!rig.IsLoaded)
            return;
        var place = $"{stop} ({moment}{(isAsleep ? ", asleep" : "")})";
        rig.ForgetErrors();
        var (scene, back) = (rig.Scene, WaysBack());
        var left = EndOf(rig, moment) - rig.Server.Now;
        rig.Skip(isAsleep ? left + Sleep : left > Before ? left - Before : TimeSpan.Zero);
        rig.Run(Settling, 0.1);
        var calls = CallsOf(rig);
        rig.Run(Quiet, 0.1);
        calls = CallsOf(rig) - calls;

        tour.Picture(stop, rig);
        tour.Check(place, rig);
        tour.Note(place,
        [
            .. rig.Scene != scene && !back.Contains(rig.Scene) ? [$"'{scene}' has become '{rig.Scene}'"] : (string[])[],
            .. calls > CallsWhileQuiet ? [$"{calls} calls in {Quiet} s"] : (string[])[],
            .. rig.Active<TextLabel>().Where(static label => BelowZero().IsMatch(label.Text ?? "")).Select(static label => $"below zero: {label.Text}"),
            .. rig.Active<TextLabel>().Where(static label => IsOver().IsMatch(label.Text ?? "") && IsInFront(label))
                .Select(static label => $"still there at {label.Text}: {Flaws.PlaceOf(label)}"),
            .. rig.IsLoaded ? rig.Differences() : [],
        ]);
    }

    static DateTime EndOf(GameRig rig, Moment moment)
    {
        var now = rig.Server.Now;
        if (moment == Moment.SundayNight)
            return now.Date.AddDays(7 - ((int)now.DayOfWeek + 6) % 7);
        // The first that the player sees.
        var ends = moment == Moment.Midnight ? [] : SceneManager.ActiveScene.Roots
            .SelectMany(static root => root.GetComponentsInChildren<TimerController>()).Where(static timer => timer.IsExecuting).Select(static timer => timer.TotalSeconds);
        return ends.Any() ? now.AddSeconds(ends.Min()) : now.Date.AddDays(1);
    }

    /// <summary>Where the player would be if the screen in front were closed.</summary>
    static string[] WaysBack()
    {
        var navigation = ServiceLocator.NavigationSystem;
        var screen = NavigationSystem.GetActiveSceneController();
        // A screen to which no way leads back lies over the last one that has one.
        var below = screen is { RegisterToNavigationHistory: false } ? navigation.PreviouSceneName ?? "" : navigation.NavigateBackTarget();
        var back = screen?.GetBackData();
        if (back?.BackBehaviour == BackBehaviour.Custom)
            back = screen!.GetBackCustomData();
        return back is { BackBehaviour: BackBehaviour.Redirect, RedirectedScene: { } other } ? [below, other] : [below];
    }

    static bool IsInFront(TextLabel label) => label.SceneObject.Scene == SceneManager.ActiveScene && Flaws.IsSeen(label) && label.Transform.LossyScale.X > 0
        && new Rect(0, 0, Screen.Width, Screen.Height).Contains(HeadlessStage.ScreenPointOf(label.SceneObject));

    static int CallsOf(GameRig rig) => rig.Logged.Count(static line => line.Contains("SEND", StringComparison.Ordinal));

    [GeneratedRegex(@"(^|[\s>])[-−]\d+(?![\d]*\s?%)")]
    private static partial Regex BelowZero();

    [GeneratedRegex(@"(^|[\s>])(0\s?s\b|00:00:00)")]
    private static partial Regex IsOver();

    sealed class Enough : Exception;
}
