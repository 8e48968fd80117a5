using Harbinet.Engine;
using Harbinet.Multiplayer;
using ZivazoV2;

namespace Zivazo;

/// <summary>
/// Fills in everything that otherwise comes from a server, so that matches against computer players run without one. Each
/// service that is built for real takes its own line away from here.
/// </summary>
public static class OfflineStart
{
    /// <summary>The emotions that players can send each other; their pictures are the icons of the same names.</summary>
    static readonly string[] Emotions = ["smile", "laugh", "cool", "wow", "cry", "heart", "flame", "crown"];

    /// <summary>The player of this device.</summary>
    public static IUserManager UserManager { get; private set; } = null!;

    public static IMultiplayer Multiplayer { get; } = new OfflineMultiplayer();

    /// <summary>Once, before the first scene.</summary>
    public static void Run()
    {
        // The player's first name is a word of the player's language.
        SharedParts.Ensure();
        ServiceLocator.MainConfig = CreateConfig();
        ServiceLocator.UserManager = UserManager = new OfflineUserManager(LoadPlayer());
        var services = new SceneObject("Services");
        SceneManager.KeepAcrossScenes(services);
        services.AddComponent<PromiseTimerBehaviour>();
    }

    /// <summary>After the start-up: what the server doesn't deliver yet.</summary>
    public static void FillGaps()
    {
        var config = ServiceLocator.MainConfig;
        UserManager = new OfflineUserManager(ServiceLocator.RuzuraDeze!);
        if (config.gameTimeoutsV2.Length == 0)
            config.gameTimeoutsV2 = CreateConfig().gameTimeoutsV2;
        if (config.emoji.Length == 0)
            config.emoji = CreateConfig().emoji;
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
                // The strongest pair of those that see only their own cards: `arena` in bench/ compares them all.
                botType = nameof(FakeBotType.SIMPLE_AI),
                contractBotType = nameof(ContractBotType.CONTRACT_AI),
                botSettings = new(),
            },
        ],
        emoji = [.. Emotions.Select((emotion, i) =>
            new Serialization_EmojiConfig { _id = Harbinet.Emoji.NewEmojiChatElement.MIN_CHAT_ID + i, type = emotion, pack = "basic" })],
    };

    static RuzuraDeze LoadPlayer()
    {
        const string userIdKey = "OfflineUserId";
        if (!Preferences.HasKey(userIdKey))
            Preferences.SetString(userIdKey, Guid.NewGuid().ToString());
        return new()
        {
            UserId = Preferences.GetString(userIdKey),
            Username = Preferences.GetString("OfflineUserName", "player_you".GetLocalization()),
            AvatarId = Preferences.GetString("OfflineUserAvatar", "bob"),
            Level = 1,
            Division = 1,
            Grade = 0,
            TableUnlockPoints = 0,
        };
    }
}
