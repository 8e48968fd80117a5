namespace Harbinet.Account;

/// <summary>What the popup of a move asks and tells the game.</summary>
public interface IMigrationFlowManager
{
    void OnCancelMigration();

    void OnStartMigration();

    /// <returns>Whether all went well.</returns>
    Task<bool> StartMigration(Action<float>? progress);

    Task<DevicePlayer[]?> GetDevicePlayers();

    void OnClose(bool success);

    void OnCloseDevicePlayers();

    bool HasAlreadyMigrated();

    string GetGSUsername();

    string GetCurrentUsername();

    void ContactUs();

    string? Localize(string key);
}

/// <summary>Says in a scene editor which objects a field takes.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TypeRestrictionAttribute(Type type, bool allowSceneObjects = true) : Attribute
{
    public readonly Type type = type ?? throw new ArgumentNullException("tp");
    public readonly bool allowSceneObjects = allowSceneObjects;
}

/// <summary>The keys of one panel's texts.</summary>
public sealed record MigrationFlowTranslationPopup(
    string title = "", string description1 = "", string description2 = "", string description3 = "", string buttonOk = "",
    string buttonCancel = "");

/// <summary>One entry for each state, in their order.</summary>
public sealed class MigrationFlowTranslations
{
    public MigrationFlowTranslationPopup[] popups = [];
    public string devicePlayersLevel = "";
}

/// <summary>Where the player stands in a move. The popup shows the panel of the state; a restart begins anew.</summary>
public static class MigrationFlow
{
    public enum MigrationState
    {
        Start = 0,
        Progress = 1,
        SocialLogin = 2,
        SocialFail = 3,
        Complete = 4,
        Fail = 5,
        FailAlreadyMigrated = 6,
        DevicePlayers = 7,
    }

    public static event Action<MigrationState>? OnStateChanged
    {
        add => Now.Changed += value;
        remove => Now.Changed -= value;
    }

    public static MigrationState CurrentState
    {
        get => Now.State;
        set
        {
            Now.State = value;
            Now.Changed?.Invoke(value);
        }
    }

    /// <summary>The login that the panels name.</summary>
    public static string Social => Now.Social;

    public static Settings? CurrentSettings => Now.Settings;

    /// <summary>The other players of this device, for their panel.</summary>
    public static DevicePlayer[] Players => Now.Players;

    static Flow Now => ServiceLocator.Kept<Flow>();

    static IMigrationFlowManager? Manager => Now.Settings?.Manager;

    public static void Show(Settings settings)
    {
        Now.Settings = settings;
        CurrentState = MigrationState.Start;
    }

    /// <summary>Also closes the panels that tell of a failure.</summary>
    public static void CancelMigration() => Manager?.OnCancelMigration();

    public static async Task StartMigration(Action<float>? progress)
    {
        if (Manager is not { } manager)
            return;
        Now.StartedMigration = true;
        CurrentState = MigrationState.Progress;
        manager.OnStartMigration();
        CurrentState = await manager.StartMigration(progress) ? MigrationState.Complete
            : manager.HasAlreadyMigrated() ? MigrationState.FailAlreadyMigrated : MigrationState.Fail;
    }

    public static Task SocialLoginConfirm(string social) => AskAbout(social, MigrationState.SocialLogin);

    /// <returns>False when the player goes on without this login.</returns>
    public static Task<bool> SocialLoginError(string social) => AskAbout(social, MigrationState.SocialFail);

    public static void OnSocialLoginConfirm() => Now.Confirmation?.TrySetResult(true);

    public static void OnSocialLoginRetry() => Now.Confirmation?.TrySetResult(true);

    public static void OnSocialLoginSkip() => Now.Confirmation?.TrySetResult(false);

    public static void SetDevicePlayers(IEnumerable<DevicePlayer> players)
    {
        Now.Players = [.. players];
        CurrentState = MigrationState.DevicePlayers;
    }

    public static void OnClose(bool success) => Close(success).Forget();

    public static void ContactUs() => Manager?.ContactUs();

    public static string GetGSUsername() => Manager?.GetGSUsername() ?? "";

    public static string GetCurrentUsername() => Manager?.GetCurrentUsername() ?? "";

    public static string Localize(string key) => Manager?.Localize(key) ?? "";

    static async Task<bool> AskAbout(string social, MigrationState state)
    {
        Now.Social = social;
        CurrentState = state;
        var confirmation = Now.Confirmation = new();
        var isConfirmed = await confirmation.Task;
        CurrentState = MigrationState.Progress;
        return isConfirmed;
    }

    static async Task Close(bool success)
    {
        if (CurrentState == MigrationState.DevicePlayers && Now.StartedMigration)
            Manager?.OnClose(success);
        else if (CurrentState == MigrationState.DevicePlayers)
            Manager?.OnCloseDevicePlayers();
        else if (CurrentState == MigrationState.Complete && Manager is { } manager)
        {
            if (await manager.GetDevicePlayers() is { Length: > 0 } players)
                SetDevicePlayers(players);
            else
                manager.OnClose(success);
        }

        Now.StartedMigration = false;
    }

    public sealed class Settings
    {
        public MigrationFlowTranslations translations = new();

        [TypeRestriction(typeof(IMigrationFlowManager))]
        public object? manager;

        public IMigrationFlowManager? Manager => manager as IMigrationFlowManager;

        public MigrationFlowTranslationPopup? GetTranslation(MigrationState state) => translations.popups.ElementAtOrDefault((int)state);
    }

    sealed class Flow
    {
        public Settings? Settings;
        public MigrationState State;
        public string Social = "";
        public DevicePlayer[] Players = [];
        public bool StartedMigration;
        public TaskCompletionSource<bool>? Confirmation;
        public Action<MigrationState>? Changed;
    }
}

/// <summary>Begins the flow whenever its popup appears.</summary>
public sealed class MigrationFlowInitializer : Component
{
    public MigrationFlow.Settings settings = new();

    protected override void OnEnable() => MigrationFlow.Show(settings);
}
