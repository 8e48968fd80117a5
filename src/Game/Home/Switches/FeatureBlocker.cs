using R3;

namespace Harbinet.Home;

/// <summary>Shows and hides parts of a screen by one of the server's switches, and follows it while the screen is open.</summary>
public class FeatureBlocker : Component
{
    const string DefaultMessageKey = "feature_locked";

    public string featureId = "";
    public SceneObject[] gameObjectsForEnabled = [];
    public Component[] componentsForEnabled = [];
    public SceneObject[] gameObjectsForDisabled = [];
    public Component[] componentsForDisabled = [];

    /// <summary>Shows why the feature is locked.</summary>
    public TextLabel? textMessage;

    string _lockedMessageKey = DefaultMessageKey;
    IDisposable? subscription;

    /// <summary>
    /// Subclasses add conditions of their own here. These never reach <see cref="UpdateBlock"/>, which gets the bare switch.
    /// </summary>
    public virtual bool IsFeatureEnabled => ServiceLocator.FeatureBlockModel.IsFeatureEnabled(featureId);

    public string LockedMessageKey => _lockedMessageKey;

    public virtual void UpdateBlock(bool isEnabled)
    {
        Switch(gameObjectsForEnabled, componentsForEnabled, isEnabled);
        Switch(gameObjectsForDisabled, componentsForDisabled, !isEnabled);
        _lockedMessageKey = ServiceLocator.MainConfig.featureBlockConfig?.blocks.FirstOrDefault(block => block.id == featureId)?.messageKey
            ?? DefaultMessageKey;
        if (textMessage.IsPresent())
            textMessage.Text = PhraseLocalization.GetTranslationText(_lockedMessageKey) ?? "";
    }

    /// <summary>The answer of a locked button.</summary>
    public void ShowToast() => ToastManager.ShowLocalized(LockedMessageKey, ToastType.Key);

    protected override void OnEnable() =>
        subscription = ServiceLocator.FeatureBlockModel.ObserveFeatureEnabled(featureId).Subscribe(UpdateBlock);

    protected override void OnDisable() => subscription?.Dispose();

    protected static void Switch(SceneObject[] objects, Component[] components, bool isOn)
    {
        objects.SetActiveIfNot(isOn);
        components.SetEnableIfNot(isOn);
    }
}

/// <summary>The fun scene has no place in the bottom menu, whatever its switch says.</summary>
public sealed class SuperFunBlocker : FeatureBlocker
{
    public bool isMenuBar;

    public override void UpdateBlock(bool isEnabled)
    {
        if (!isMenuBar)
        {
            base.UpdateBlock(isEnabled);
            return;
        }

        Switch(gameObjectsForEnabled, componentsForEnabled, false);
        Switch(gameObjectsForDisabled, componentsForDisabled, false);
    }
}
