namespace Harbinet.Support.BugReport;

/// <summary>Tells which step of a report is under way. There is one.</summary>
public sealed class LoadingScreen : Component
{
    static LoadingScreen? instance;

    public LoadingScreenUI loadingScreenPopUp = null!;

    static LoadingScreen() => World.Emptied += static () => instance = null;

    public static LoadingScreen? Instance => instance.OrNull();

    public void OpenLoadingScreen(string message)
    {
        loadingScreenPopUp.SetMessage(message);
        loadingScreenPopUp.SceneObject.SetActive(true);
    }

    public void CloseLoadingScreen() => loadingScreenPopUp.SceneObject.SetActive(false);

    protected override void OnEnable()
    {
        if (Instance is { } other && other != this)
            Destroy(SceneObject);
        else
            instance = this;
    }

    protected override void OnDisable()
    {
        if (instance == this)
            instance = null;
    }
}

public sealed class LoadingScreenUI : Component
{
    public TextLabel loadingScreenMessage = null!;

    public void SetMessage(string message) => loadingScreenMessage.Text = message;
}
