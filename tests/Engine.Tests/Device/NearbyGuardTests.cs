using System.Net;
using System.Net.NetworkInformation;

namespace Harbinet.Tests;

public sealed class NearbyGuardTests
{
    [Theory]
    [InlineData("203.0.113.7", "127.0.0.1", true)]
    [InlineData("203.0.113.7", "::ffff:10.0.0.1", true)]
    [InlineData("cards.example", "192.168.1.1", true)]
    [InlineData("2001:db8::7", "fd00::1", true)]
    [InlineData("cards.example", "198.51.100.1", false)]
    [InlineData("192.168.1.7", "::1", true)]
    [InlineData("192.168.1.7", "192.168.1.1", false)]
    [InlineData("laptop", "10.0.0.1", false)]
    [InlineData("laptop.local", "127.0.0.1", true)]
    [InlineData("a-friends-laptop", "127.0.0.1", true)]
    [InlineData("laptop.lan", "192.168.1.1", false)]
    [InlineData("localhost", "127.0.0.1", false)]
    [InlineData(null, "127.0.0.1", false)]
    public void AServerNamesOnlyWhatIsAsFarAsItself(string? server, string address, bool isTooNear)
    {
        NearbyGuard.Server = server;
        Assert.Equal(isTooNear, NearbyGuard.IsTooNear(IPAddress.Parse(address)));
        NearbyGuard.Server = null;
    }

    /// <summary>On many systems that name leads to 127.0.1.1.</summary>
    [Fact]
    public void WhoeverRunsAServerAndJoinsByTheirOwnMachinesNameSeesItsPictures()
    {
        NearbyGuard.Server = Environment.MachineName.ToLowerInvariant();
        Assert.False(NearbyGuard.IsTooNear(IPAddress.Parse("127.0.1.1")));
        NearbyGuard.Server = null;
    }

    /// <summary>The next machine is as near as this one, whatever its address looks like.</summary>
    [Fact]
    public void WhatHasAnAddressLikeThisMachinesIsTooNearForTheInternet()
    {
        NearbyGuard.Server = "cards.example";
        var neighbours = NetworkInterface.GetAllNetworkInterfaces().SelectMany(static card => card.GetIPProperties().UnicastAddresses)
            .Where(static own => own.PrefixLength < 8 * own.Address.GetAddressBytes().Length)
            .Select(static own => new IPAddress([.. own.Address.GetAddressBytes()[..^1], (byte)(own.Address.GetAddressBytes()[^1] ^ 1)]));
        Assert.All(neighbours, static address => Assert.True(NearbyGuard.IsTooNear(address), $"{address}"));
        NearbyGuard.Server = null;
    }
}
