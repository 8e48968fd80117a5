namespace Harbinet.Account;

/// <summary>Shows the panel of the flow's state, and no other.</summary>
public sealed class MigrationFlowPopup : Component
{
    public MigrationFlowPopupPanel?[] panels = [];

    public void CancelMigration() => MigrationFlow.CancelMigration();

    public void SocialConfirm() => MigrationFlow.OnSocialLoginConfirm();

    public void SocialRetry() => MigrationFlow.OnSocialLoginRetry();

    public void SocialSkip() => MigrationFlow.OnSocialLoginSkip();

    public void StartMigration() => MigrationFlow.StartMigration(progress =>
        panels.ElementAtOrDefault((int)MigrationFlow.CurrentState)?.SetProgress(progress)).Forget();

    public void ContactUs() => MigrationFlow.ContactUs();

    public void OnClose(bool success) => MigrationFlow.OnClose(success);

    protected override void OnEnable()
    {
        MigrationFlow.OnStateChanged += SetState;
        SetState(MigrationFlow.CurrentState);
    }

    protected override void OnDisable() => MigrationFlow.OnStateChanged -= SetState;

    void SetState(MigrationFlow.MigrationState state) => Show(state).Forget();

    async Task Show(MigrationFlow.MigrationState state)
    {
        if ((int)state < 0 || (int)state >= panels.Length)
            return;
        var shown = panels[(int)state];
        if (shown is not null)
        {
            await Frames.Next(this);
            // Another state may have followed at once.
            if (MigrationFlow.CurrentState != state)
                return;
            if (MigrationFlow.CurrentSettings?.GetTranslation(state) is { } texts)
                shown.SetTranslation(texts);
        }

        foreach (var panel in panels)
            panel?.SceneObject.SetActive(panel == shown);
    }
}

public class MigrationFlowPopupPanel : Component
{
    public TextLabel? textTile, textDescription1, textDescription2, textDescription3, textButtonOk, textButtonCancel;

    public virtual void SetTranslation(MigrationFlowTranslationPopup texts)
    {
        Set(textTile, texts.title);
        Set(textDescription1, texts.description1);
        Set(textDescription2, texts.description2);
        Set(textDescription3, texts.description3);
        Set(textButtonOk, texts.buttonOk);
        Set(textButtonCancel, texts.buttonCancel);
    }

    /// <param name="progress">From 0 to 1.</param>
    public virtual void SetProgress(float progress) { }

    protected static void Set(TextLabel? label, string key)
    {
        if (label is not null && key.Length > 0 && MigrationFlow.Localize(key) is { Length: > 0 } text)
            label.Text = text;
    }

    protected static void ShowName(TextLabel? label, string name)
    {
        label?.Text = name.ToUpperInvariant();
        label?.SceneObject.SetActive(name.Length > 0);
    }
}

public sealed class MigrationFlowPopupPanelStart : MigrationFlowPopupPanel
{
    public TextLabel? textUsername;

    public override void SetTranslation(MigrationFlowTranslationPopup texts)
    {
        base.SetTranslation(texts);
        ShowName(textUsername, MigrationFlow.GetGSUsername());
    }
}

public sealed class MigrationFlowPopupPanelProgress : MigrationFlowPopupPanel
{
    public BarFillerV2? slider;
    public TextLabel? textProgress;

    public override void SetTranslation(MigrationFlowTranslationPopup texts)
    {
        base.SetTranslation(texts);
        SetProgress(0);
    }

    public override void SetProgress(float progress)
    {
        slider?.UpdateGraphic(progress, 1);
        textProgress?.Text = "percent".GetLocalization((int)MathF.Round(progress * 100, MidpointRounding.ToEven));
    }
}

public sealed class MigrationFlowPopupPanelSocial : MigrationFlowPopupPanel
{
    public override void SetTranslation(MigrationFlowTranslationPopup texts)
    {
        base.SetTranslation(texts);
        if (textDescription1 is { } label)
            label.Text =
                (MigrationFlow.Localize(texts.description1) is { Length: > 0 } text ? text : label.Text).FillIn("", MigrationFlow.Social);
    }
}

public sealed class MigrationFlowPopupPanelFailAlreadyMigrated : MigrationFlowPopupPanel
{
    public TextLabel? textUsername;

    public override void SetTranslation(MigrationFlowTranslationPopup texts)
    {
        base.SetTranslation(texts);
        ShowName(textUsername, MigrationFlow.GetCurrentUsername());
    }
}

/// <summary>The other players of this device.</summary>
public sealed class MigrationPopupDevicePlayers : MigrationFlowPopupPanel
{
    public PlayerGraphicInfo[] playerGraphicInfo = [];

    public override void SetTranslation(MigrationFlowTranslationPopup texts)
    {
        Set(textTile, texts.title);
        Set(textDescription1, texts.description1);
        Set(textDescription2, texts.description2);
        Set(textButtonOk, texts.buttonOk);
    }

    protected override void OnStart()
    {
        if (MigrationFlow.CurrentSettings?.GetTranslation(MigrationFlow.MigrationState.DevicePlayers) is { } texts)
            SetTranslation(texts);
    }

    protected override void OnEnable()
    {
        foreach (var (index, slot) in playerGraphicInfo.Index())
        {
            var player = MigrationFlow.Players.ElementAtOrDefault(index);
            slot.playerObject.SetActive(player is not null);
            if (player is null)
                continue;
            var format = MigrationFlow.Localize(MigrationFlow.CurrentSettings?.translations.devicePlayersLevel ?? "");
            slot.displayName.Text = RuzuraDeze.FormatUserName(player.displayName);
            slot.level.Text = format.Length > 0 ? format.FillIn("", player.level) : $"{player.level}";
            var isFacebook = player.social.Contains("FB", StringComparison.Ordinal);
            slot.fbIcon.SetActive(isFacebook);
            slot.appleIcon.SetActive(!isFacebook && player.social.Contains("AP", StringComparison.Ordinal));
        }
    }

    public sealed class PlayerGraphicInfo
    {
        public TextLabel displayName = null!, level = null!;
        public SceneObject fbIcon = null!, appleIcon = null!, playerObject = null!;
    }
}
