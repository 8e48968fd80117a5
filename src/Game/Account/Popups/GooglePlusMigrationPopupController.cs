using Harbinet.Players;

namespace Harbinet.Account;

/// <summary>Signs in with an account code, and shows which players this device has held: codes themselves are never told.</summary>
public sealed class GooglePlusMigrationPopupController : Component
{
    public const string SceneName = "AccountCodePopup";

    public Element template = null!;
    public Transform scroll = null!;
    public SceneObject noUserFoundText = null!;
    public InputField inputField = null!;

    readonly StringEvent connectWithCodeEvent = new();

    /// <summary>The popup asks the server for players, which it can only do once there is one itself.</summary>
    public static async Task OpenWhenReady()
    {
        ServiceLocator.LoginService.IsCodeWanted = true;
        await Frames.Until(static () =>
            ServiceLocator.UserManager?.CurrentUser is not null && ServiceLocator.NavigationSystem.IsUserNavigationOpen);
        ServiceLocator.NavigationSystem.EnqueueNavigation(SceneName, new AccountCodeContext());
    }

    public void ConnectWithId()
    {
        var code = inputField.Text.Trim().ToUpperInvariant();
        if (code.Length == 0)
        {
            inputField.Select();
            return;
        }

        ConnectWithCode(code);
        inputField.Text = "";
    }

    public void ConnectWithCode(string code)
    {
        // A player of whom no code is known can only be reached by typing it.
        if (code.Length == 0)
            inputField.Select();
        else
            ServiceLocator.SocialManager.Login(SocialNetwork.HarbinetID, code);
    }

    protected override void OnStart()
    {
        inputField.KeepTyped();
        // Chosen, it would let the next letter replace what is there.
        if (inputField.Text.Length == 0)
            inputField.Select();
        ServiceLocator.UserManager!.GetHBIDPlayers(Application.DeviceId, players =>
        {
            if (!this.IsPresent())
                return;
            foreach (var player in players)
                template(scroll).GetComponent<GooglePlusUserCell>()!.SetData(player, connectWithCodeEvent);
            noUserFoundText.SetActive(players.Count == 0);
        });
    }

    protected override void OnEnable() => ListenWhileEnabled(connectWithCodeEvent, ConnectWithCode);
}

/// <summary>Until the popup is left, nothing else asks the player to sign in.</summary>
public sealed class AccountCodeContext : IEndingContext
{
    public void OnLeft() => ServiceLocator.LoginService.IsCodeWanted = false;
}

/// <summary>One of the players whom this device has held.</summary>
public sealed class GooglePlusUserCell : Component
{
    public ProfileFillerV2 profileFiller = null!;
    public TextLabel nameText = null!, tokensText = null!, coinsText = null!;
    public TextLabel? emailText, keyText;
    public RectTransform[] toRebuild = [];
    public Button connectButton = null!;

    RuzuraDeze? user;
    StringEvent? connectWithCodeEvent;

    public void SetData(RuzuraDeze user, StringEvent connectWithCode)
    {
        (this.user, connectWithCodeEvent) = (user, connectWithCode);
        profileFiller.Show(user);
        nameText.Text = RuzuraDeze.FormatUserName(user.Username);
        coinsText.Text = Amount(0, user.Coins);
        tokensText.Text = Amount(1, user.Tokens);
        keyText?.SceneObject.SetActive(user.IsHB);
        keyText?.Text = "ID: " + user.HBID;
        connectButton.OnClick.AddListener(SendConnect);
    }

    public void SendConnect() => connectWithCodeEvent?.Invoke(user?.HBID ?? "");

    protected override void OnDisable() => connectButton.OnClick.RemoveListener(SendConnect);

    static string Amount(int sprite, long value) =>
        $"<size=150%><sprite={sprite}></size><voffset=.2em> {CoreEngineFormatter.FormatNumber(value)}";
}
