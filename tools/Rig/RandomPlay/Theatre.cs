using Harbinet.Ads;
using Harbinet.Engine;

namespace Harbinet.Tools.RandomPlay;

/// <summary>Watches the clips that are offered, while the window is turned or minimised. What was seen on a sound line must pay.</summary>
sealed class Theatre(Session session, Hands hands)
{
    /// <summary>
    /// Where a clip was watched that has paid nothing yet. Three places don't count: a dish may get ready under the clip that was to
    /// shorten it, plinko may end, and the clip for a table pays when the match begins.
    /// </summary>
    string? Unpaid => session.Rig.Server.Run(core => core.Database.First<string>(
        $"""
        select json_extract(json, '$.view.placement') as place from records where account = {session.Rig.UserId} and kind = 'VideoCredits'
        and place not in ('AdvTable', 'FPReducePreparation', 'plinko_changereward') and json_extract(json, '$.validUntil.' || place) is not null
        """));

    static bool IsPlaying => SceneManager.FindComponent<ClipPlayer>() is { Enabled: true };

    /// <summary>False when no clip is on offer, nor one running.</summary>
    public bool Watch()
    {
        var isCalm = !IsPlaying;
        if (isCalm)
        {
            if (Reach.Pressables().FindAll(static target => target.Object.GetComponent<VideoRewardButton>() is not null)
                is not { Count: > 0 } offers)
                return false;
            // A screen that is just closing would not be there to be paid.
            session.Wait(1);
            hands.Click(session.AnyOf(offers));
            session.WaitUntil(static () => IsPlaying, within: 3);
        }

        var scene = session.Rig.Scene;
        if (session.Happens(0.7))
            session.AnyOf([hands.Resize, hands.Resize, hands.Minimise])();
        if (!IsPlaying || !session.WaitUntil(static () => !IsPlaying, within: 15))
            return true;
        session.Diary.Visit($"(clip on {scene})");
        if (isCalm && session.Mishaps.IsOver && !session.WaitUntil(() => session.Mishaps.IsRecent || Unpaid is null, within: 15))
            throw new FaultFoundException($"What was watched for {Unpaid} has paid nothing.");
        return true;
    }
}
