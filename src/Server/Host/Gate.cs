using System.Net;
using System.Runtime.InteropServices;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Http;

namespace Harbinet.Server.Host;

/// <summary>Bounds the connections: idle ones would take all that the system lets the program open, which ends it.</summary>
/// <param name="proxies">Many lines come through them, as through this machine.</param>
/// <param name="mostFiles">How many the program may open, connections included.</param>
sealed class Gate(IEnumerable<IPAddress> proxies, double mostFiles)
{
    /// <summary>How many connections there may be besides players' sockets.</summary>
    const int MostVisits = 8000;

    /// <summary>The rest is for the database, uploads and the like.</summary>
    const double ShareOfFiles = 0.65;

    /// <summary>Where few may be open, idle strangers would otherwise take the players' places, too.</summary>
    const double ShareOfVisits = 0.5;

    readonly HashSet<string> unbounded = [.. proxies.Select(FrontDoor.LineOf), ""];
    readonly SharedRoom connections = new(most: (long)(mostFiles * ShareOfFiles)),
        visits = new(most: (long)Math.Min(mostFiles * ShareOfVisits, MostVisits));

    public async Task Pass(ConnectionContext connection, ConnectionDelegate next)
    {
        var line = FrontDoor.LineOf((connection.RemoteEndPoint as IPEndPoint)?.Address);
        using var place = connections.PlaceFor(line, connection.Abort);
        using var visit = visits.PlaceFor(line, () =>
        {
            connection.Abort();
            // The place is given up at once: if it were kept until all that serves the visit has ended, a rush of others would take
            // players' places.
            place.Dispose();
        });
        if (!unbounded.Contains(line))
        {
            connection.Features.Set(visit);
            visit.Hold(1);
            place.Hold(1);
        }

        await next(connection);
    }

    /// <summary>The visit has become a player's socket.</summary>
    public static void LetIn(HttpContext visitor) => visitor.Features.Get<SharedRoom.Place>()?.Dispose();

    /// <summary>How many the system lets the program open.</summary>
    public static double MostFiles()
    {
        const int onLinux = 7, elsewhere = 8;
        var limits = new nuint[2];
        return !OperatingSystem.IsWindows() && getrlimit(OperatingSystem.IsLinux() ? onLinux : elsewhere, limits) == 0
            ? limits[0]
            : int.MaxValue;
    }

    [DllImport("libc")]
    static extern int getrlimit(int what, nuint[] limits);
}
