using Harbinet.Engine;
using Harbinet.Tools.RandomPlay.Corners;

namespace Harbinet.Tools.RandomPlay;

/// <summary>
/// Clicks, drags, types, goes back, resizes and loses its connection at random across the whole game. Now and then it
/// looks for the way home and compares the counters. Everything follows from the seed: odd ones are new players, even ones seasoned.
/// </summary>
public sealed class RandomPlayer : IDisposable
{
    /// <param name="InTheLobby">How often, among the other habits.</param>
    sealed record Habit(double InTheLobby, double AtTheTable, Action Act);

    readonly int seed;
    readonly Session session;
    readonly Hands hands;
    readonly TablePerson person;
    readonly Inspection inspection;
    readonly Guide? guide;
    readonly Habit[] habits;
    readonly List<MemoryReading> memory = [];

    /// <summary>The match under way is played to its end: few would get there by chance.</summary>
    bool staysAtTheTable;

    bool sawTheResult;
    double nextInspection;

    /// <param name="corner">The part of the game in which the player is kept; see <see cref="Corner"/>.</param>
    public RandomPlayer(int seed, string? corner = null)
    {
        this.seed = seed;
        var kept = corner is null ? null : Corner.Find(corner);
        session = new(Beginning.Of(seed, kept));
        hands = new(session);
        guide = kept is null ? null : new(kept, session, hands);
        person = new(seed) { LongestThought = 1, Impatience = 0.1 };
        inspection = new(session, hands, person);
        var mishaps = session.Mishaps;
        habits =
        [
            new(guide is null ? 100 : 40, 12, () => hands.ClickSomething(target => !(staysAtTheTable && target.Name is "leave-yes"))),
            new(1, 0, HeadForATable),
            new(0, 40, PlayCards),
            new(5, 1, hands.ClickTwoThings),
            new(5, 2, hands.ClickAnywhere),
            new(9, 3, hands.Drag),
            new(3, 0, () => hands.Scratch()),
            new(5, 0.5, hands.Scroll),
            new(3, 0.3, hands.Type),
            new(4, 1, hands.PressAKey),
            new(10, 2, hands.GoBack),
            new(4, 1.5, hands.Resize),
            new(3, 0.3, () => session.Wait(session.Between(3, 20))),
            new(0.5, 0.2, hands.Minimise),
            new(0.1, 0.05, hands.CloseTheWindow),
            new(1.5, 0, ChangeFortune),
            new(1, 0.3, mishaps.Lag),
            new(1, 0.3, mishaps.CutTheSocket),
            new(0.5, 0.15, mishaps.LoseTheNetwork),
            new(0.3, 0.1, mishaps.FallSilent),
            new(0.3, 0.1, mishaps.KillTheServer),
            new(0.15, 0.05, mishaps.KillTheGame),
            new(0.2, 0.02, mishaps.Sleep),
            new(1, 0, () => LoseAnAnswer()),
            .. guide is null ? [] : (Habit[])
                [new(200, 0, guide.Act), new(2, 0, guide.SleepOver), new(3, 0, () => LoseAnAnswer(guide.IsDeed)), new(4, 0, mishaps.Lag)],
        ];
    }

    /// <summary>For a look at the game as the run has left it.</summary>
    public GameRig Rig => session.Rig;

    /// <summary>After so many steps a frame is drawn as well, which takes more time than all else.</summary>
    public int? StepsToPicture { get; init; }

    /// <summary>Ends at the first fault. A shorter run with the same seed is the beginning of a longer one.</summary>
    public RandomPlayReport Play(TimeSpan length)
    {
        string? fault = null;
        try
        {
            Rig.Launch(wait: false);
            nextInspection = session.Between(60, 300);
            while (session.Diary.Now < length.TotalSeconds)
                Act();
            Inspect();
        }
        catch (Exception error)
        {
            fault = error is FaultFoundException ? error.Message : error.ToString();
        }

        var diary = session.Diary;
        return new(
            seed, TimeSpan.FromSeconds(diary.Now), diary.Steps, session.Mishaps.Count, session.Errors.ReportsOfLosses, diary.Fingerprint)
        {
            Fault = fault ?? MemoryReading.Growth(memory),
            LastSteps = [.. diary.LastSteps],
            Visits = diary.Visits,
            Memory = memory,
        };
    }

    /// <summary>Plays on whatever the game shows and logs, for somebody who judges it by other things.</summary>
    public void Wander(TimeSpan length)
    {
        // A part of every error.
        session.Errors.Expected = [""];
        nextInspection = double.PositiveInfinity;
        // That way leads to the home server of this computer.
        session.Diary.Acts += static () => SceneManager.FindObject("alone")?.GetComponent<Button>()?.Interactable = false;
        for (var end = session.Diary.Now + length.TotalSeconds; session.Diary.Now < end;)
            try
            {
                Act();
            }
            catch (FaultFoundException) when (Rig.Server.Errors.Count == 0)
            {
                // A corner has missed what its deed should have led to.
            }

        session.Mishaps.End();
    }

    public void Dispose() => session.Dispose();

    void Act()
    {
        var isAtTheTable = session.IsAtTheTable;
        if (!isAtTheTable)
            staysAtTheTable = session.Happens(0.5);
        if (session.ShowsAResult && !sawTheResult)
        {
            session.Diary.Visit("(end of a match)");
            (staysAtTheTable, nextInspection) = (false, session.Diary.Now + session.Between(20, 60));
        }

        sawTheResult = session.ShowsAResult;
        if (session.Diary.Now > nextInspection && !(isAtTheTable && staysAtTheTable))
            Inspect();

        var drawn = session.Between(0, habits.Sum(Weight));
        (Array.Find(habits, habit => (drawn -= Weight(habit)) < 0) ?? habits[0]).Act();
        // Often before the screen has come to rest.
        session.Wait(session.Happens(0.35) ? session.Between(0.01, 0.3) : session.Between(0.3, 1.5));
        if (session.Diary.Steps % StepsToPicture == 0)
            EngineObject.DestroyImmediate(Rig.Picture());

        double Weight(Habit habit) => isAtTheTable && !session.ShowsAResult ? habit.AtTheTable : habit.InTheLobby;
    }

    /// <summary>The buttons that lead there are all called alike.</summary>
    void HeadForATable()
    {
        for (var tries = 0; tries < 8 && !session.IsAtTheTable && Rig.Scene is not ("WaitingRoomPanel" or "MatchScene"); tries++)
        {
            if (!hands.ClickNamed("play"))
                hands.GoBack();
            session.Wait(1);
        }

        session.WaitUntil(() => Rig.Scene is not ("WaitingRoomPanel" or "MatchScene"), within: session.Between(0, 20));
    }

    /// <summary>The player does again what seems to have failed.</summary>
    void LoseAnAnswer(Predicate<Target>? among = null) =>
        session.Mishaps.LoseAnAnswer(() => hands.ClickSomething(among), again: () => hands.ClickNamed(hands.Last));

    void PlayCards()
    {
        var seconds = session.Between(1, staysAtTheTable ? 20 : 6);
        session.Diary.Step($"plays for {seconds:0.0} s");
        session.Wait(seconds, person.Act);
    }

    /// <summary>A player who buys at random would never be poor.</summary>
    void ChangeFortune()
    {
        if (Rig.Scene != Inspection.Home || Rig.Server.Core is null)
            return;
        var (currency, amount) =
            (session.AnyOf(["coins", "coins", "tokens", "rvSkipTicket", "seasonCoupons", "clubWarSword", "plinkoPlay"]),
                session.AnyOf([0, 0, 3, 50_000]));
        session.Diary.Step($"the server sets its {currency} to {amount}");
        Rig.OnServer(player => RiggedPlayer.SetBalance(player, currency, amount));
    }

    void Inspect()
    {
        inspection.GoHome();
        inspection.CompareCounters();
        inspection.CheckTheBooks();
        Rig.ForgetLog();
        memory.Add(MemoryReading.Take(TimeSpan.FromSeconds(session.Diary.Now), Rig));
        nextInspection = session.Diary.Now + session.Between(60, 300);
    }
}
