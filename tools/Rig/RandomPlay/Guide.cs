using Harbinet.Engine;
using Harbinet.Tools.RandomPlay.Corners;

namespace Harbinet.Tools.RandomPlay;

/// <summary>
/// Brings the random player to its corner again and again, lets it do there what is done there, and has
/// things go wrong in the middle of it.
/// </summary>
sealed class Guide
{
    /// <summary>Screens and buttons that every corner has.</summary>
    static readonly string[] UsualScreens = ["ActionDenied", "Chest", "EventsPanel", "Generic", "Gift", "Redeem"],
        UsualDeeds =
        [
            "accept", "buy", "collect", "confirm", "continue", "ok", "open", "positive",
            "save", "send", "take", "tap to continue", "understood", "unwrap", "watch",
        ];

    readonly Corner corner;
    readonly Session session;
    readonly Hands hands;
    readonly Theatre theatre;

    public Guide(Corner corner, Session session, Hands hands)
    {
        (this.corner, this.session, this.hands) = (corner, session, hands);
        theatre = new(session, hands);
        corner.Enter(session, hands);
        session.Errors.Expected = corner.Expected;
        if (session.Acquaintances is { } friends)
            (friends.Deeds, friends.Endow) = (corner.OthersDo, corner.Endow);
    }

    GameRig Rig => session.Rig;

    /// <summary>One step on the way, or in the corner.</summary>
    public void Act()
    {
        if (Rig.Scene == Inspection.Home)
            SetOut();
        else if (session.Happens(0.9) && UsualScreens.Concat(corner.Screens).Any(Rig.Scene.Contains))
            DoSomething();
        else
            hands.GoBack();
    }

    /// <summary>Until something here is about to begin or to end, or has just done so.</summary>
    public void SleepOver()
    {
        if (!Rig.IsLoaded || Rig.Server.Core is null)
            return;
        var now = Rig.Server.Now;
        if (Rig.OnServer(player => corner.MomentsFor(player).Where(moment => moment > now.AddMinutes(3)).ToArray())
            is { Length: > 0 } moments)
            session.Mishaps.Sleep(session.AnyOf(moments).AddSeconds(session.Between(-100, 10)) - now);
    }

    /// <summary>The bars around a screen lead away from it. A match's result has none.</summary>
    public bool IsDeed(Target target) => (target.Object.Scene == SceneManager.ActiveScene || session.ShowsAResult)
        && UsualDeeds.Concat(corner.Deeds).Any(deed => target.Name.StartsWith(deed, StringComparison.OrdinalIgnoreCase));

    void SetOut()
    {
        // What explains the home lies over it.
        if (hands.ClickNamed("continue", "next", "next-hint", "tour-next"))
            return;
        if (session.Happens(0.2) && Rig.IsLoaded && session.Mishaps.IsOver)
            Rig.OnServer(corner.Endow);
        var way = session.AnyOf(corner.Ways);
        // One whose buttons have got other names would be passed by in silence.
        session.Diary.Visit(way.Split(" > ").All(Press) ? $"({way})" : $"(no way: {way})");
    }

    /// <summary>A list may have to be scrolled.</summary>
    bool Press(string button)
    {
        for (var look = 0; !session.WaitUntil(() => hands.ClickNamed(button), within: 1); look++)
        {
            if (look == 3 || Rig.Scene == Inspection.Home)
                return false;
            hands.Scroll(new(Screen.Width / 2f, Screen.Height / 2f), -3);
        }

        session.Wait(session.Between(0.1, 1.5));
        return true;
    }

    void DoSomething()
    {
        if (session.Happens(0.2) && theatre.Watch())
            return;
        if (corner.Pastimes is { Length: > 0 } pastimes && session.Happens(0.2) && Rig.IsLoaded && Rig.Server.Core is not null)
            session.AnyOf(pastimes)();
        hands.ClickSomething(IsDeed);
        if (!session.Happens(0.2))
            return;
        // Between the click and its answer.
        session.Wait(session.Happens(0.6) ? session.Between(0, 0.4) : session.Between(0.4, 2.5));
        session.AnyOf(corner.Mishaps)();
    }
}
