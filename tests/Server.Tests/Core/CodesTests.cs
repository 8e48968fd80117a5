using Harbinet.Protocol.Matches;
using Harbinet.Protocol.Social;
using Harbinet.Server.Social;
using static Harbinet.Protocol.PushCode;
using static Harbinet.Sorvel.Clubs.ClubsConstants.NotificationCodes;
using static Harbinet.Sorvel.Donations.DonationsConstants.NotificationCodes;

namespace Harbinet.Tests.Core;

/// <summary>Other tests call these codes by their names. Games of other versions know the numbers only.</summary>
public sealed class CodesTests
{
    [Fact]
    public void WhatGamesOfOtherVersionsKnowKeepsItsNumber()
    {
        Assert.Equal([10, 100, 101, 201, 250, 253],
            [ConfigManifest, InventoryChanges, WholeInventory, WholeUserData, ChallengeCreated, ChallengeMatched]);
        Assert.Equal([150, 151, 153, 154, 155, 158, 160, 161], [SHARE, ACCEPTED, KICK, JOIN_REQUEST, PROMOTE, CHANGE_OWNER, JOIN, LEAVE]);
        Assert.Equal([200, 300], [StoredNotifications.DirectMessage, DIRECT_DONATION]);
        Assert.Equal([8, 56], [(int)OpCodes.Move, (int)OpCodes.RestoreMoves]);
        Assert.Equal((2, 403), ((int)ChannelKind.DirectMessage, CallFailure.Forbidden));
    }
}
