using System.Net;
using System.Net.Http;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Numerics;

namespace Harbinet.Engine;

/// <summary>
/// Servers name addresses, of pictures for instance. None may have the game ask machines that are nearer to the player than it is: this one,
/// or others in the player's network. It is looked at where the connection opens, so that redirections are seen, too.
/// </summary>
public static class NearbyGuard
{
    static readonly IPNetwork[] Machine = Parse("0.0.0.0/8", "127.0.0.0/8", "::/127");

    static readonly IPNetwork[] Network =
        Parse("10.0.0.0/8", "100.64.0.0/10", "169.254.0.0/16", "172.16.0.0/12", "192.168.0.0/16", "fc00::/7", "fe80::/10");

    /// <summary>Nobody can own these on the internet, and many routers give them to the machines at home.</summary>
    static readonly string[] NamesAtHome = [".local", ".lan", ".home.arpa", ".internal"];

    /// <summary>Most providers give a home all IPv6 addresses that begin alike for so long.</summary>
    const int BitsOfHome = 56;

    enum Distance { Machine, Network, Internet }

    /// <summary>Where the player has said that the server is. Without one, nobody but the player names addresses.</summary>
    public static string? Server { get; set; }

    internal static async ValueTask<Stream> Connect(SocketsHttpConnectionContext context, CancellationToken cancel)
    {
        var host = context.DnsEndPoint.Host;
        var addresses = await Dns.GetHostAddressesAsync(host, cancel).ConfigureAwait(false);
        // A proxy is the player's own choice. The request itself doesn't tell: it may have been redirected meanwhile, over another connection.
        var proxy = HttpClient.DefaultProxy.GetProxy(context.InitialRequestMessage.RequestUri!);
        if (host != proxy?.IdnHost && Array.Exists(addresses, IsTooNear))
            throw new IOException($"{host} is nearer to the player than the server that names it, and isn't asked.");
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(addresses, context.DnsEndPoint.Port, cancel).ConfigureAwait(false);
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    internal static bool IsTooNear(IPAddress address) => Server is { } server && DistanceOf(address) < DistanceOf(server);

    /// <summary>
    /// By what the player has typed: whoever owns a name on the internet can let it lead anywhere. Who runs a server is told to join by
    /// their own machine's name.
    /// </summary>
    static Distance DistanceOf(string server) =>
        IPAddress.TryParse(server, out var address) ? DistanceOf(address)
        : server == "localhost" || server.Equals(Environment.MachineName, StringComparison.OrdinalIgnoreCase) ? Distance.Machine
        : !server.Contains('.') || Array.Exists(NamesAtHome, end => server.EndsWith(end, StringComparison.OrdinalIgnoreCase))
            ? Distance.Network
        : Distance.Internet;

    static Distance DistanceOf(IPAddress address)
    {
        var plain = address.IsIPv4MappedToIPv6 ? address.MapToIPv4() : address;
        return Array.Exists(Machine, network => network.Contains(plain)) ? Distance.Machine
            : Array.Exists(Network, network => network.Contains(plain)) || IsNeighbour(plain) ? Distance.Network
            : Distance.Internet;
    }

    /// <summary>With IPv6 a home's machines have addresses of the internet, though its router lets nobody in.</summary>
    static bool IsNeighbour(IPAddress address) =>
        NetworkInterface.GetAllNetworkInterfaces().SelectMany(static card => card.GetIPProperties().UnicastAddresses)
            .Any(own => own.Address.AddressFamily == address.AddressFamily
                && SharedBits(own.Address, address) >= (address.AddressFamily == AddressFamily.InterNetwork ? Math.Max(own.PrefixLength, 16) : BitsOfHome));

    static int SharedBits(IPAddress one, IPAddress other)
    {
        var pairs = one.GetAddressBytes().Zip(other.GetAddressBytes(), static (own, its) => own ^ its).ToArray();
        var same = Array.FindIndex(pairs, static difference => difference != 0);
        return same < 0 ? 8 * pairs.Length : 8 * same + BitOperations.LeadingZeroCount((uint)pairs[same]) - 24;
    }

    static IPNetwork[] Parse(params string[] networks) => Array.ConvertAll(networks, IPNetwork.Parse);
}
