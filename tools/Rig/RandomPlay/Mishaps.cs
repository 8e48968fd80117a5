namespace Harbinet.Tools.RandomPlay;

/// <summary>What goes wrong around the game: the line, the server, the machine.</summary>
sealed class Mishaps(Session session)
{
    /// <summary>The longest that a call waits for an answer which was lost, and a little more.</summary>
    const double Aftermath = 40;

    Action? mend;
    double mendAt;
    double troubledUntil;

    public int Count { get; private set; }

    public bool IsOver => mend is null;

    /// <summary>The connection is lost, or was so lately that calls may still fail of it.</summary>
    public bool IsRecent => session.Diary.Now < troubledUntil;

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
    public void Sleep()
    {
        var time = TimeSpan.FromMinutes(Math.Round(Math.Pow(3000, session.Chance.NextDouble())));
        Begin($"the machine sleeps for {time}", 0, null);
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
