using Harbinet.Foundation.Async;

namespace Harbinet.Account;

/// <summary>Asks the system whether the player may be followed.</summary>
public interface IATTManager
{
    bool RequireConsent();

    /// <summary>Whether the player may be followed afterwards.</summary>
    Promise<bool> RequestConsent();

    void OnPreNativeConsent();

    void OnPostNativeConsent(bool isGiven);
}

/// <param name="service">By default the game's own.</param>
public sealed class ATTAdapter(IATTService? service = null) : IATTManager
{
    IATTService Service => service ?? Services.Get<IATTService>();

    public bool RequireConsent() => Service.IsAuthorizationRequired;

    public Promise<bool> RequestConsent() => new(async (resolve, reject) =>
    {
        try
        {
            await Service.TryRequestAuthorization();
            resolve(Service.IsStatusAuthorized());
        }
        catch (Exception error)
        {
            reject(error);
        }
    });

    public void OnPreNativeConsent() { }

    public void OnPostNativeConsent(bool isGiven) { }
}

/// <summary>
/// Before the first real scene, and only where the system wants it, the game explains why it asks, and then lets the system ask.
/// </summary>
public static class ATT
{
    static Settings Current { get => ServiceLocator.Kept<Settings>(nameof(ATT)); set => ServiceLocator.Keep(value, nameof(ATT)); }

    /// <returns>Whether the system wants the player to be asked.</returns>
    public static bool Show(Settings settings)
    {
        Current = settings;
        settings.CreateSceneHelper();
        if (!settings.Manager.RequireConsent())
        {
            Continue();
            return false;
        }

        settings.explainPopup.Show(settings.GetTranslation(Application.Language), Close);
        return true;
    }

    public static void Continue() => SceneManager.Load(Current.nextScene);

    static void Close(bool proceeds)
    {
        var settings = Current;
        if (!proceeds)
        {
            Continue();
            return;
        }

        settings.Manager.OnPreNativeConsent();
        settings.Manager.RequestConsent().Then(settings.Manager.OnPostNativeConsent)
            .Catch(static error => Log.Exception(error)).Finally(() =>
            {
                settings.SceneHelper.QueueEvent(settings.explainPopup.Hide);
                settings.SceneHelper.QueueEvent(Continue);
            });
    }

    public sealed class Settings
    {
        public string nextScene = "";

        /// <summary>The first one is for every other language.</summary>
        public List<Language> translations = [];

        public object manager = new ATTAdapter();
        public ATTExplainPopup explainPopup = null!;

        public IATTManager Manager => (IATTManager)manager;

        public ATTSceneHelper SceneHelper { get; private set; } = null!;

        public void CreateSceneHelper() => SceneHelper = new SceneObject("ATT").AddComponent<ATTSceneHelper>();

        public ATTTranslation? GetTranslation(DeviceLanguage language) =>
            (translations.Find(entry => entry.key == language) ?? translations.FirstOrDefault())?.translation;
    }

    public sealed record Language(DeviceLanguage key, ATTTranslation translation);
}

/// <summary>The words of the explanation.</summary>
public sealed record ATTTranslation(
    string description1a, string description1b, string description2, string promptTrack, string promptDontTrack,
    string accept, string later);

/// <summary>Runs on the main thread, in their order, what other threads hand in.</summary>
public sealed class ATTSceneHelper : Component
{
    readonly Lock m_queueLock = new();
    readonly List<Action> m_queuedEvents = [];
    readonly List<Action> m_executingEvents = [];

    public void QueueEvent(Action action)
    {
        lock (m_queueLock)
            m_queuedEvents.Add(action);
    }

    protected override void OnUpdate()
    {
        lock (m_queueLock)
        {
            m_executingEvents.AddRange(m_queuedEvents);
            m_queuedEvents.Clear();
        }

        while (m_executingEvents is [var next, ..])
        {
            m_executingEvents.RemoveAt(0);
            next();
        }
    }
}

/// <summary>The first thing that a start does.</summary>
public sealed class ATTBootstrap : Component
{
    public ATT.Settings settings = new();

    protected override void OnStart() => Log.Info($"[ATT] Required: {ATT.Show(settings)}");
}
