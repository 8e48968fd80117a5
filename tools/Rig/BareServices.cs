using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Multiplayer;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tools;

/// <summary>What a <see cref="BareMatch"/> needs of the things that otherwise come from the server.</summary>
public static class BareServices
{
    /// <summary>The player of this device.</summary>
    public static IUserManager UserManager { get; private set; } = null!;

    public static IMultiplayer Multiplayer { get; } = new OfflineMultiplayer();

    /// <summary>Puts them in place, once and before the first scene.</summary>
    public static void Run()
    {
        Preferences.UseMemory();
        GameStart.RegisterScenes();
        SharedParts.Ensure();
        ServiceLocator.MainConfig = CreateConfig();
        ServiceLocator.UserManager = UserManager = new OfflineUserManager(NewPlayer());
        Services.RegisterInstance<Sorvel.Friends.ISorvelFriends>(new NoFriends());
        var services = new SceneObject("Services");
        SceneManager.KeepAcrossScenes(services);
        services.AddComponent<PromiseTimerBehaviour>();
    }

    static DerivaDezuri CreateConfig() => new()
    {
        gameTimeoutsV2 =
        [
            new()
            {
                ConfigName = "default",
                continueEnabled = true,
                // Nobody waits for the player, who may want to think, and to read the points in peace.
                contractTurn = 60,
                firstTurn = 45,
                normalTurn = 45,
                continueMatch = 12,
                autoPlayTimesPerMatch = 3,
                lastCardDelay = 0.6f,
                botType = nameof(FakeBotType.SIMPLE_AI),
                contractBotType = nameof(ContractBotType.CONTRACT_AI),
                botSettings = new(),
            },
        ],
        emoji = [.. Enumerable.Range(200, 8)
            .Select(static number => new Serialization_EmojiConfig { _id = number, pack = "sun", free = true })],
    };

    static RuzuraDeze NewPlayer() =>
        new() { UserId = "player", Username = "You", AvatarId = "bob", Level = 1, Division = 1, Grade = 0, TableUnlockPoints = 0 };
}
