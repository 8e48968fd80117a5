using Harbinet.Foundation;

namespace Harbinet.Server;

/// <summary>What whoever runs the server decides, in "settings.json" of its data folder.</summary>
public sealed class ServerSettings
{
    /// <summary>Where it listens. With "https" the certificate comes from ASP.NET Core's "Kestrel" settings.</summary>
    public string address = "http://*:7350";

    /// <summary>
    /// The addresses of proxies in front of it, whose word is taken for where a request comes from. One on the
    /// same machine needn't be named.
    /// </summary>
    public string[] proxies = [];

    /// <summary>When not empty, only games that know it may sign in.</summary>
    public string serverKey = "";

    /// <summary>What games name in the addresses of the web services: their ZIVAZO_PLATFORM_API_KEY.</summary>
    public string projectKey = "zivazo";

    /// <summary>When not empty, the popup and push services want it as bearer token: the games' ZIVAZO_PLATFORM_JWT.</summary>
    public string webToken = "";

    /// <summary>Whether the store offers its packs for real money, which are then granted without any payment.</summary>
    public bool allowTestPurchases = false;

    /// <summary>Where "Update", "Contact us" and the like lead.</summary>
    public ServerLinks links = new();

    /// <summary>Whether somebody reads what players write and report.</summary>
    public bool isAttended = true;

    /// <summary>How much room all pictures for the help desk and files of bug reports may take together.</summary>
    public int uploadMegabytes = 1024;

    /// <summary>The user ids that may use the developers' calls.</summary>
    public List<string> developers = [];

    /// <summary>Opens the developers' panel in their games. It gives no rights: <see cref="developers"/> does.</summary>
    public string adminPassword = System.Security.Cryptography.RandomNumberGenerator.GetString("abcdefghjkmnpqrstuvwxyz23456789", 8);

    /// <summary>
    /// An earlier database of this game, from which players bring their things when they first come here. Nothing is written to it.
    /// </summary>
    public string legacyDatabase = "";

    /// <summary>From one address; this machine's own players aren't counted.</summary>
    public int newAccountsPerHour = UsualNewcomers;

    /// <summary>
    /// From one account or socket, and ten times as many from one address. Many more may come in a burst; calls that take long count for
    /// several.
    /// </summary>
    public int messagesPerSecond = 50;

    /// <summary>
    /// How many stakes of the day's dearest table, raised as far as it goes, an account can win in a day beyond what it loses. Somebody who
    /// plays for ten hours doesn't come near it. 0 is no limit, nor one to the number of matches.
    /// </summary>
    public int stakesWonOnTrustPerDay = UsualStakes;

    /// <summary>A game has started it, for this computer's players. That isn't for the file to say.</summary>
    [NotStored] public bool isHome;

    /// <summary>
    /// The first was written into every server's file while fewer victories counted, and honest players would meet it now.
    /// </summary>
    const int FormerStakes = 30, UsualStakes = 40;

    /// <summary>The first kept out a third of a club that came for its first evening.</summary>
    const int FormerNewcomers = 20, UsualNewcomers = 100;

    public static ServerSettings ForHome() =>
        new() { address = "http://127.0.0.1:0", isAttended = false, stakesWonOnTrustPerDay = 0, messagesPerSecond = 100_000 };

    /// <summary>To be called on what was read from a file: an earlier version's default in it was nobody's choice.</summary>
    internal void RaiseFormerDefaults()
    {
        if (stakesWonOnTrustPerDay == FormerStakes)
            stakesWonOnTrustPerDay = UsualStakes;
        if (newAccountsPerHour == FormerNewcomers)
            newAccountsPerHour = UsualNewcomers;
    }
}

/// <summary>
/// The server can't begin or go on, for a reason that whoever runs it can understand and mend. The message is one sentence.
/// </summary>
public sealed class ServerStartException(string message, Exception? cause = null) : Exception(message, cause);
