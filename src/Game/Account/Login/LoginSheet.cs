using Harbinet.Protocol;

namespace Harbinet.Account;

/// <summary>Asks for name and password, to enter a login or to create one. It lies above everything, the loading screen included.</summary>
public sealed class LoginSheet : Component
{
    public const string LayerName = "LoginSheet";

    /// <summary>Between the loading overlay and the toasts.</summary>
    const int Order = 9040;

    const double ShakeSeconds = 0.4;

    internal LoginField nameField = null!, passwordField = null!, againField = null!;
    internal TextLabel remark = null!, submitText = null!;
    internal Button submit = null!;
    internal SceneObject busy = null!;

    readonly TaskCompletionSource<LoginGrant?> answer = new();
    readonly IDisposable reading = ServiceLocator.ReadingTime.Begin();
    Popup popup = null!;
    bool isSending;

    internal bool IsCreating { get; private set; }

    /// <summary>Whether others on the way could read what is sent.</summary>
    internal static bool IsReadable =>
        !ChosenServer.Line.IsLocal && Services.Get<ISorvelConnectionDatabase>().CurrentParameterSet.scheme != "https";

    /// <returns>Nothing when the player closes the sheet.</returns>
    public static Task<LoginGrant?> Ask(bool isCreating)
    {
        SharedParts.Ensure();
        var layer = SharedParts.Layer(LayerName, Order, Kit.Area());
        var sheet = layer.AddComponent<LoginSheet>(it => it.IsCreating = isCreating);
        sheet.popup = Popup.Open(layer.Transform, "Sheet", () => LoginSheetLook.ShapeOf(sheet), LoginSheetLook.Build(sheet), sheet.Cancel);
        sheet.popup.GoesWithClickBeside = false;
        sheet.SetCreating(isCreating);
        return sheet.answer.Task;
    }

    /// <summary>An account code is typed elsewhere.</summary>
    internal void EnterCode()
    {
        Cancel();
        GooglePlusMigrationPopupController.OpenWhenReady().Forget();
    }

    internal void Cancel() => End(null);

    internal void SetCreating(bool isCreating)
    {
        IsCreating = isCreating;
        ClearMarks();
        againField.SceneObject.SetActive(isCreating);
        submitText.Text = SubmitKey.GetLocalization();
        Say(isCreating ? "login_keep_safe" : "login_lost", isWrong: false);
        GetComponentInChildren<LoginSheetLook.PasswordPlaces>()!.FindPlace();
        GetComponentInChildren<PopupFrame>()!.FindPlace();
        nameField.Focus();
    }

    internal string SubmitKey => IsCreating ? "login_create" : "login_enter";

    /// <summary>For Enter in one of the fields: the next empty one, and the server after the last.</summary>
    internal void Next(string _)
    {
        LoginField[] fields = IsCreating ? [nameField, passwordField, againField] : [nameField, passwordField];
        if (Array.Find(fields, static field => field.Text.Length == 0) is { } empty)
            empty.Focus();
        else
            Submit();
    }

    internal void Submit()
    {
        if (isSending || !popup.IsOpen)
            return;
        ClearMarks();
        if (LoginRules.Name(nameField.Text) is not { } name)
            Refuse(nameField, "login_name_rule");
        else if (LoginRules.Password(passwordField.Text) is not { } password)
            Refuse(passwordField, "login_password_rule");
        else if (IsCreating && againField.Text != passwordField.Text)
            Refuse(againField, "login_passwords_differ");
        else
            Send(name, password).Forget();
    }

    protected override void OnDestroy() => reading.Dispose();

    async Task Send(string name, string password)
    {
        SetSending(true);
        var (grant, refusal) = await LoginRequests.Send(IsCreating ? LoginPath.Create : LoginPath.Enter, name, password);
        if (!popup.IsOpen)
        {
            // The player has closed the sheet meanwhile: whatever came of it is left again.
            if (grant is not null)
                LoginService.Revoke(grant.token).Forget();
            return;
        }

        SetSending(false);
        if (grant is not null)
            End(grant);
        else
            Explain(refusal!);
    }

    void Explain(LoginRefusal refusal)
    {
        switch (refusal.status)
        {
            case CallFailure.Unauthorized:
                Refuse(passwordField, "login_wrong");
                break;
            case LoginRefusal.NameTaken:
                Refuse(nameField, "login_taken");
                break;
            case CallFailure.TooMany when refusal.seconds >= 60:
                Say("login_wait", isWrong: true, (refusal.seconds + 59) / 60);
                break;
            case CallFailure.TooMany:
                Say("login_busy", isWrong: true);
                break;
            case CallFailure.Forbidden:
                Say("login_needs_key", isWrong: true);
                break;
            default:
                Say("login_unreachable", isWrong: true);
                break;
        }

        // The next letter must go into a field, also after a fault that isn't the player's.
        if (EventSystem.Selected is null)
            passwordField.Focus();
    }

    void SetSending(bool value)
    {
        isSending = value;
        submit.Interactable = !value;
        busy.SetActive(value);
        submitText.Text = value ? "" : SubmitKey.GetLocalization();
    }

    void ClearMarks()
    {
        foreach (var field in (LoginField[])[nameField, passwordField, againField])
            field.IsWrong = false;
    }

    void Refuse(LoginField field, string key)
    {
        Say(key, isWrong: true);
        var typing = EventSystem.Selected?.GetComponent<InputField>();
        field.IsWrong = true;
        Tweens.Kill(field.Transform);
        field.Transform.TweenPunchPosition(new(18, 0, 0), ShakeSeconds);
        // Whoever types on while the answer is on its way loses nothing of that.
        if (typing is null)
            field.Focus();
        else
            typing.WriteOn();
    }

    void Say(string key, bool isWrong, params object?[] values)
    {
        remark.Text = key.GetLocalization(values);
        remark.Color = isWrong ? LoginSheetLook.WrongText : Theme.Muted;
    }

    void End(LoginGrant? grant)
    {
        if (!popup.IsOpen)
            return;
        popup.Close();
        reading.Dispose();
        EventSystem.SetSelected(null);
        Tweens.Call(0.3, () => Destroy(SceneObject));
        answer.TrySetResult(grant);
    }
}

/// <summary>One of the sheet's fields. A wrong one is red until the next try.</summary>
public sealed class LoginField : Component
{
    internal InputField input = null!;

    public string Text => input.Text;

    public bool IsWrong
    {
        set
        {
            // It would put its former look back when it loses the keyboard.
            EventSystem.SetSelected(null);
            var look = value ? "ui/field-wrong" : "ui/field-active";
            input.GetComponent<Image>()!.Sprite = Sprites.Get(value ? look : "ui/field");
            input.SpriteState = new(null, Sprites.Get(look), Sprites.Get(look), null);
        }
    }

    /// <summary>What stands in it is marked, so that typing replaces it.</summary>
    public void Focus()
    {
        EventSystem.SetSelected(null);
        input.Select();
    }

    internal void ToggleMask(SceneObject eye)
    {
        input.IsMasked = !input.IsMasked;
        eye.Transform.GetChild(0).GetComponent<Image>()!.Sprite = Sprites.Get(input.IsMasked ? "glyphs/eye" : "glyphs/eye-off");
        Focus();
    }
}
