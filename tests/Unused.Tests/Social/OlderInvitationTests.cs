using Harbinet.Players;
using Harbinet.Robots;
using Harbinet.Social;
using Harbinet.Tools;
using Harbinet.Ui.Gallery;
using Zivazo;

namespace Harbinet.Tests.Social;

public sealed class OlderInvitationTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void FriendsMeetAtAFreeTableWhoeverInvites(bool isInvited)
    {
        UnusedScenes.Register();
        using var rig = new GameRig(new() { Player = static player => player.Data.Set(PlayerKeys.TableUnlockPoints, 30) });
        var friend = rig.Server.NewMatchRobot("ZIV_WOO");
        friend.AcceptsChallenges = true;
        rig.Server.Befriend(rig.UserId, friend.Robot.Id);
        var coins = ServiceLocator.RuzuraDeze!.Coins;
        rig.Open("Gallery.Invitations");
        rig.Run(1);
        if (isInvited)
        {
            friend.Challenge(rig.UserId);
            rig.WaitFor(InviteToPlayReceivedController.SceneName);
        }
        else
        {
            rig.Click("partner");
            rig.WaitFor(InviteToPlaySceneController.SceneName);
        }

        rig.Run(1);
        rig.Click(isInvited ? "accept" : "send");
        rig.WaitForCards();
        rig.PlayToTheEnd();
        Assert.Equal(coins, rig.OnServer(static player => player.Wallet.Balance("coins")));
        Assert.Empty(rig.Errors);
    }
}
