using System.Net;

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
    [InlineData("localhost", "127.0.0.1", false)]
    [InlineData(null, "127.0.0.1", false)]
    public void AServerNamesOnlyWhatIsAsFarAsItself(string? server, string address, bool isTooNear)
    {
        NearbyGuard.Server = server;
        Assert.Equal(isTooNear, NearbyGuard.IsTooNear(IPAddress.Parse(address)));
        NearbyGuard.Server = null;
    }
}
