/*
 * Decides who gets to see the settings: one component destroys its object for whoever is no
 * developer, one compares the typed text with the password in the developer data, and one swaps
 * the form for the settings. The checker doesn't know the views. It raises OnPasswordInsert with
 * the result, and the UI, which listens while it is enabled, reacts.
 */
namespace Harbinet.Support;

/// <summary>Its object is only there for developers.</summary>
public sealed class AdminDisabler : Component
{
    protected override void OnWakeUp()
    {
        if (!Developers.IsOne)
            Destroy(SceneObject);
    }
}

public sealed class AdminPasswordChecker : Component
{
    public InputField passwordField = null!;

    /// <summary>True for the right password from a developer.</summary>
    public event Action<bool>? OnPasswordInsert;

    /// <summary>
    /// A null or empty password in the developer data never matches, so an empty field can't open
    /// the settings.
    /// </summary>
    public void AccessAdminSettings() => OnPasswordInsert?.Invoke(
        ServiceLocator.DeveloperDataGetter.AdminPassword is { Length: > 0 } password && passwordField.Text == password && Developers.IsOne);
}

/// <summary>Shows the password's field or the settings behind it.</summary>
public sealed class AdminPasswordUI : Component
{
    public SceneObject adminSettingsPanel = null!;
    public SceneObject adminPasswordContainer = null!;
    public AdminPasswordChecker passwordChecker = null!;
    public InputField inputField = null!;

    /// <summary>
    /// Outlives disabling, so that OnEnable can fill in the password when the panel is shown again.
    /// </summary>
    bool alreadyEnteredValidPassword;

    public void HandlePasswordInsert(bool passwordValid)
    {
        Log.Info($"Password valid={passwordValid}");
        adminPasswordContainer.SetActive(!passwordValid);
        adminSettingsPanel.SetActive(passwordValid);
        if (passwordValid)
            alreadyEnteredValidPassword = true;
        else
            inputField.Text = "";
    }

    protected override void OnEnable()
    {
        passwordChecker.OnPasswordInsert += HandlePasswordInsert;
        adminPasswordContainer.SetActive(true);
        adminSettingsPanel.SetActive(false);
        // Only the text comes back; the form still has to be submitted to reach the settings.
        if (alreadyEnteredValidPassword)
            inputField.Text = ServiceLocator.DeveloperDataGetter.AdminPassword ?? "";
    }

    protected override void OnDisable()
    {
        passwordChecker.OnPasswordInsert -= HandlePasswordInsert;
        adminSettingsPanel.SetActive(false);
    }
}
