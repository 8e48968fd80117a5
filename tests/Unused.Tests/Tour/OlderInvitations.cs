using Harbinet.Social;
using Harbinet.Tools;
using Harbinet.Tools.Touring;

namespace Harbinet.Tests;

/// <summary>The invitations to a free match, from both ends.</summary>
sealed class OlderInvitations : Leg
{
    public override RigOptions Start => new() { Player = static player => player.Data.Set("tableUnlockPoints", 30) };

    public override void Walk(Tourist you, GameRig rig)
    {
        var friends = People.Befriend(rig, ("Milo", "curls", "Ready"), ("Ines", "bun", "Ready"));
        you.Open("Gallery.Invitations").See("older-invitations")
            .Tap("partner").Reach(InviteToPlaySceneController.SceneName).See("older-invitation");
        you.Tap("send").Spot("cancel-invitation").See("older-waiting").Tap("cancel-invitation").Reach("Gallery.Invitations").Wait(2);
        Tools.Touring.Duels.Challenge(friends[1], rig.UserId);
        you.Reach(InviteToPlayReceivedController.SceneName).See("older-invited").Tap("refuse").Reach("Gallery.Invitations");
    }
}
