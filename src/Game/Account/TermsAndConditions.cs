using Harbinet.Engine;

namespace Harbinet.Account;

/// <summary>The check at the first start that the player has accepted the terms. There are none to accept yet.</summary>
public static class TermsAndConditions
{
    public sealed class Translation
    {
        public string language = "";
        public string terms = "";
        public string policy = "";
    }

    public sealed class Settings
    {
        public string nextScene = "";
        public Translation[] translations = [];
    }

    public static void Show(Settings settings, Component host, Action? completed)
    {
        SceneManager.Load(settings.nextScene);
        completed?.Invoke();
    }
}
