using Harbinet.Protocol;

namespace Harbinet.Tools.RandomPlay;

/// <summary>What goes wrong around the game: the line, the server, the machine.</summary>
sealed class Mishaps(Session session)
{
    /// <summary>The longest that a call waits for an answer which was lost, and a little more.</summary>
    const double Aftermath = 40;

    /// <summary>Calls whose answer was lost in this run. The frequent ones leave room for others.</summary>
    readonly HashSet<string> unheard = [];

    Action? mend;
    double mendAt;
    double troubledUntil, drowsyUntil;

    public int Count { get; private set; }

    public bool IsOver => mend is null;

    /// <summary>The connection is lost, or was so lately that calls may still fail of it.</summary>
    public bool IsRecent => session.Diary.Now < troubledUntil;

    /// <summary>What stands on the screen may have lapsed while the machine slept.</summary>
    public bool HasJustSlept => session.Diary.Now < drowsyUntil;

    GameRig Rig => session.Rig;

    public void CutTheSocket()
    {
        Begin("the socket is cut", 0, null);
        Rig.Line.Cut();
    }

    public void LoseTheNetwork()
    {
        Begin("the network is gone", AnyLength(), () => Rig.Line.IsDown = false);
        Rig.Line.IsDown = true;
        Rig.Line.Cut();
    }

    /// <summary>As when a cable is pulled: the socket seems open for a while, and nothing gets through.</summary>
    public void FallSilent()
    {
        Begin("the line is silent", AnyLength(), () =>
        {
            Rig.Line.Copies = null;
            Rig.Line.Cut();
        });
        Rig.Line.Copies = static _ => 0;
    }

    /// <summary>
    /// The server carries out what the player does, but its answer is lost with the line, which comes back shortly before the game would
    /// start anew. The player tries again, and no refusal is excused any more.
    /// </summary>
    /// <param name="act">Is repeated until it has changed something.</param>
    /// <param name="again">What the player does when the line is back.</param>
    public void LoseAnAnswer(Action act, Action again)
    {
        End();
        if (Rig.Server.Core is null)
            return;
        var database = Rig.Server.Run(static core => core.Database);
        Envelope? lost = null;
        Rig.Line.Copies = message =>
        {
            if (lost is null && message.Kind == EnvelopeKind.Answer && HasWritten(message) && unheard.Add(message.Name))
                lost = message;
            return message.Id == lost?.Id ? 0 : 1;
        };
        for (var tries = 0; tries < 6 && lost is null; tries++)
        {
            act();
            session.WaitUntil(() => lost is not null, within: 1);
        }

        Rig.Line.Copies = null;
        if (lost is null)
            return;
        Begin($"the answer of {lost.Name} is lost, and the network is gone", session.Between(15, 18),
            () => (Rig.Line.IsDown, troubledUntil) = (false, session.Diary.Now + 4));
        Rig.Line.IsDown = true;
        Rig.Line.Cut();
        session.Wait(session.Between(20, 24));
        again();

        bool HasWritten(Envelope answer) =>
            database.First<long>($"select count(*) from answers where id = {answer.Id} and name = {answer.Name}") > 0;
    }

    /// <summary>Gives clicks the time to land between a call and its answer. No error is excused by it.</summary>
    public void Lag()
    {
        End();
        var (lag, seconds) = (session.Between(0.1, 0.8), session.Between(10, 60));
        session.Diary.Step($"the line lags by {lag:0.0} s for {seconds:0} s");
        Rig.Line.Delay = _ => TimeSpan.FromSeconds(lag);
        (mend, mendAt) = (() => Rig.Line.Delay = null, session.Diary.Now + seconds);
    }

    public void KillTheServer()
    {
        Begin("the server is dead", AnyLength(), Rig.Server.Start);
        Rig.Server.Stop();
    }

    public void KillTheGame()
    {
        session.Diary.Step("the game is killed");
        Count++;
        session.Kill();
    }

    /// <summary>The lid is closed for minutes or for days.</summary>
    public void Sleep() => Sleep(TimeSpan.FromMinutes(Math.Round(Math.Pow(3000, session.Chance.NextDouble()))));

    public void Sleep(TimeSpan time)
    {
        Begin($"the machine sleeps for {time}", 0, null);
        drowsyUntil = troubledUntil;
        Rig.Minimise();
        Rig.Line.Cut();
        Rig.Skip(time);
        Rig.Minimise(false);
    }

    public void Step()
    {
        if (mend is not null && session.Diary.Now >= mendAt)
            End();
    }

    public void End()
    {
        if (mend is not { } ending)
            return;
        mend = null;
        session.Diary.Note("the line is well again");
        troubledUntil = Math.Min(troubledUntil, session.Diary.Now + Aftermath);
        ending();
    }

    /// <summary>Mostly a moment; sometimes longer than anything in the game waits.</summary>
    double AnyLength() => session.Happens(0.7) ? session.Between(0.5, 8) : session.Between(8, 70);

    void Begin(string what, double seconds, Action? ending)
    {
        End();
        session.Diary.Step(ending is null ? what : $"{what} for {seconds:0.0} s");
        (mend, mendAt) = (ending, session.Diary.Now + seconds);
        troubledUntil = mendAt + Aftermath;
        Count++;
    }
}
