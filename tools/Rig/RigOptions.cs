using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Server.Accounts;
using Harbinet.Server.Competition;
using Harbinet.Server.Home;
using Harbinet.Server.Legal;
using Harbinet.Server.Store;

namespace Harbinet.Tools;

/// <summary>How a <see cref="GameRig"/> begins.</summary>
public sealed record RigOptions
{
    public (int Width, int Height) Size { get; init; } = (1080, 1920);

    public float Density { get; init; } = 1;

    /// <summary>The device's language.</summary>
    public string Language { get; init; } = "English";

    /// <summary>Somebody who has never played; otherwise the player is past the tutorial.</summary>
    public bool IsNewPlayer { get; init; }

    /// <summary>An offer may open by itself on the home screen; otherwise the player has seen today's.</summary>
    public bool MeetsOffers { get; init; }

    /// <summary>The home tells of events that have begun; otherwise the player has heard of those that run at the start.</summary>
    public bool MeetsEvents { get; init; }

    /// <summary>The home explains the championship as soon as it is open; otherwise the player knows it.</summary>
    public bool MeetsChampionship { get; init; }

    /// <summary>After some won matches the game asks for a rating.</summary>
    public bool MeetsRating { get; init; }

    /// <summary>The terms are to be accepted, and a new player is welcomed; otherwise all that is done.</summary>
    public bool MeetsWelcome { get; init; }

    /// <summary>
    /// The player's coins at the start; without it, enough for the first tables, or for a new player what every account gets.
    /// </summary>
    public long? Coins { get; init; }

    /// <summary>The welcome news and gift open by themselves on the home, as they do for a new player.</summary>
    public bool MeetsNotices { get; init; }

    /// <summary>Edits catalogue and settings before the server's first start.</summary>
    public Action<LocalServer>? Server { get; init; }

    /// <summary>Prepares the player's account on the server, the moment that it is made.</summary>
    public Action<Caller>? Player { get; init; }

    /// <summary>The seed of the chance on both sides.</summary>
    public int Seed { get; init; } = 1;

    /// <summary>The date at the start.</summary>
    public DateTime? Now { get; init; }

    /// <summary>The server's database is a file, of which backups can be made; otherwise it is in memory.</summary>
    public bool HasFile { get; init; }

    /// <summary>False leaves the game unstarted until <see cref="GameRig.Launch"/>.</summary>
    public bool Start { get; init; } = true;

    internal void Arrange(LocalServer server)
    {
        if (!IsNewPlayer && !MeetsNotices)
        {
            server.Catalogue.Edit("infos", static infos => infos.AsArray().Clear());
            server.Catalogue.Edit(
                "news", static file => file["news"]!.AsArray().ToList().ForEach(static item => item!["startOpened"] = false));
        }

        if (!MeetsRating)
            server.Catalogue.Edit("configuration/rating", static file =>
            {
                foreach (var prompt in (string[])["rating.default", "rateUs.default"])
                    file[prompt]!["enabled"] = false;
            });
        Server?.Invoke(server);
    }
}

/// <summary>Makes the account with which the game starts the player that the options describe.</summary>
public sealed class RiggedPlayer(RigOptions options) : Feature
{
    /// <summary>After the features have given the account what every one gets.</summary>
    const int Last = int.MaxValue;

    const long UsualCoins = 5000;

    /// <summary>Set while the game starts; accounts of robots stay as they are.</summary>
    public required Func<bool> IsGameStarting { get; init; }

    protected override void SetUp(Setup setup)
    {
        setup.Feature<Consents>().AsksNobody = !options.MeetsWelcome;
        setup.Feature<Logins>().IsOffered = options.MeetsWelcome;
        setup.On<AccountCreated>(created => Prepare(created.Player), Last);
    }

    void Prepare(Caller player)
    {
        if (!IsGameStarting())
            return;
        if (!options.IsNewPlayer)
            PassOnboarding(player);
        if (!options.IsNewPlayer && !options.MeetsChampionship)
            player.Record<ChampionshipProgress>().isTutorialDone = true;
        if ((options.Coins ?? (options.IsNewPlayer ? null : UsualCoins)) is { } coins)
            SetBalance(player, "coins", coins);
        options.Player?.Invoke(player);
    }

    /// <summary>Without the prizes, so that the balances are the test's own.</summary>
    static void PassOnboarding(Caller player)
    {
        player.Data.Set("matchTutorialDone", true);
        player.Data.Set(FirstSteps.Key, "[]");
        player.Record<PurchaseCounts>().counts["starterPack"] = new(bought: 1, ends: null, repeat: null);
    }

    internal static void SetBalance(Caller player, string currency, long amount)
    {
        var lacking = amount - player.Wallet.Balance(currency);
        if (lacking >= 0)
            player.Wallet.Add(currency, lacking, because: "test");
        else
            player.Wallet.Take(currency, -lacking, because: "test");
    }
}
