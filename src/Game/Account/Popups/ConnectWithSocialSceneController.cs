using System.Collections;
using System.Globalization;

namespace Harbinet.Account;

/// <param name="isFromMain">The start-up waits for the answer.</param>
/// <param name="canContinueCallback">What a guest who goes on sets off.</param>
public sealed class ConnectWithSocialContext(bool isFromMain, Action? canContinueCallback) : ISceneContext
{
    public bool IsFromMain => isFromMain;

    public Action? ContinueCallback => canContinueCallback;
}

public delegate void IsIos13(bool isIos13);

/// <summary>Invites a guest to take a login. Whoever would rather not learns on a second page what that means.</summary>
public sealed class ConnectWithSocialSceneController : PopupSceneController
{
    public const string SceneName = "ConnectWithSocialPopup";

    const double PageSeconds = 0.15;

    /// <summary>Days to wait after each showing; the last holds for all later ones.</summary>
    static readonly int[] DaysIntervals = [1, 3, 7, 15, 30, 45, 30];

    const string CountKey = "[ConnectWithSocialSceneController] ShownCount", DateKey = "[ConnectWithSocialSceneController] ShownDate";

    static readonly PersistentInt ShownCount = new(CountKey, 0);
    static readonly PersistentString ShownDate = new(DateKey, "");

    public CanvasGroup mainContent = null!, ios13Content = null!, otherContent = null!;
    public SceneObject backButtonReal = null!, backButtonFake1 = null!, backButtonFake2 = null!;
    public SceneObject iosLoginButton = null!, otherContentGuestButton = null!, otherContentFbButton = null!,
        otherContentFbAloneButton = null!;
    public SceneObject firstTimeContainer = null!;
    public RectTransform[] toRebuild = [];

    ConnectWithSocialContext? _connectWithSocialContext;
    bool _isIos13;

    public static bool IsFirstTime => !Preferences.HasKey(CountKey) || !Preferences.HasKey(DateKey);

    public static bool CanShow
    {
        get
        {
            if (IsFirstTime)
                return true;
            var isKnown = DateTime.TryParseExact(
                ShownDate.Value, "O", CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var shown);
            var interval =
                isKnown && ShownCount.Value < DaysIntervals.Length ? DaysIntervals[Math.Max(0, ShownCount.Value)] : DaysIntervals[^1];
            return (isKnown ? shown : DateTime.MinValue).AddDays(interval) < ServiceLocator.NowProvider.UtcNow;
        }
    }

    /// <summary>Waits for a system that tells whether it offers a login of its own. None that we run on does.</summary>
    static IsIos13? _isIos13Callback { set => ServiceLocator.Keep(value); }

    bool IsFromMain => _connectWithSocialContext?.IsFromMain == true;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        _connectWithSocialContext = context as ConnectWithSocialContext;
        var isWelcome = IsFromMain || IsFirstTime;
        Show(mainContent, true);
        Show(ios13Content, false);
        Show(otherContent, false);
        iosLoginButton.SetActive(false);
        foreach (var shown in (SceneObject[])[otherContentGuestButton, otherContentFbButton, firstTimeContainer])
            shown.SetActive(isWelcome);
        foreach (var shown in (SceneObject[])[backButtonReal, backButtonFake1, backButtonFake2, otherContentFbAloneButton])
            shown.SetActive(!isWelcome);
        backBehaviour = isWelcome ? BackBehaviour.Blocked : BackBehaviour.Default;
        backgroundBackButton = !isWelcome;
        _isIos13Callback = IsIos13CallbackInternal;
        ShownCount.Value = IsFromMain ? 0 : ShownCount.Value + 1;
        ShownDate.Value = ServiceLocator.NowProvider.UtcNow.ToString("O", CultureInfo.InvariantCulture);
    }

    public void IsIos13CallbackInternal(bool isIos13)
    {
        _isIos13Callback = null;
        _isIos13 = isIos13;
        iosLoginButton.SetActive(isIos13);
    }

    public void ConnectWithFacebook()
    {
        // The first page is for those who have a login, the second offers one.
        ServiceLocator.LoginService.ExpectsLogin = mainContent.SceneObject.ActiveSelf;
        ServiceLocator.SocialManager.Login(SocialNetwork.Facebook);
    }

    public void ConnectWithApple() => ServiceLocator.SocialManager.Login(SocialNetwork.SignInWithApple);

    public void FirstTimePlayAsGuest() => StartRoutine(SwitchPage());

    public void ConfirmPlayAsGuest()
    {
        // The first showing can't be dismissed, only answered.
        backBehaviour = BackBehaviour.Default;
        if (!IsFromMain)
        {
            ServiceLocator.NavigationSystem.EnqueueNavigationBack();
            return;
        }

        GoOn().Forget();
    }

    static void Show(CanvasGroup page, bool isShown)
    {
        page.SceneObject.SetActive(isShown);
        page.Transform.LocalScale = Vector3.One;
        page.Alpha = 1;
    }

    /// <summary>The popup goes first: one that is still open when the loading ends comes again over the first screen.</summary>
    async Task GoOn()
    {
        var next = _connectWithSocialContext!.ContinueCallback;
        ServiceLocator.NavigationSystem.EnqueueNavigationBack();
        await Frames.Until(static () => SceneManager.Find(SceneName) is null);
        if (next is not null)
            next();
        else
            ServiceLocator.NavigationSystem.EnqueueNavigation(TutorialChooserScene.SceneName);
    }

    IEnumerator SwitchPage()
    {
        Fade(mainContent, 0);
        yield return new WaitForSeconds(PageSeconds);
        mainContent.SceneObject.SetActive(false);
        var second = _isIos13 ? ios13Content : otherContent;
        second.Transform.LocalScale = Vector3.Zero;
        second.Alpha = 0;
        second.SceneObject.SetActive(true);
        Fade(second, 1);
    }

    static void Fade(CanvasGroup page, float end)
    {
        page.Transform.TweenScale(end, PageSeconds);
        page.TweenFade(end, PageSeconds);
    }
}

/// <summary>The start-up step that asks a new player before the lesson. Developers' tools know the answer already.</summary>
public sealed class ConnectWithSocialNewPlayer : AppLoadingOperation
{
    IDisposable? reading;

    /// <summary>
    /// Whether this server's players are asked at all. Where it only stands in for another, the login of that one would lead nowhere, but
    /// an account that this device has lost here can be found again.
    /// </summary>
    internal static bool IsWanted => (!Backend.ChosenServer.IsLeft || Backend.DeviceAuthenticationProvider.HasLostSecret)
        && Services.Get<Backend.ISorvelUserdata>().GetDataValue<bool>("meetsLogins");

    public override void Run()
    {
        if (ServiceLocator.RuzuraDeze?.SocialNetwork is not null || AppLoadingScene.IsTutorialDone
            || !IsWanted || ServiceLocator.LoginService.IsCodeWanted)
        {
            Completed = true;
            return;
        }

        reading = ServiceLocator.ReadingTime.Begin();
        ServiceLocator.NavigationSystem.EnqueueNavigation(
            ConnectWithSocialSceneController.SceneName, new ConnectWithSocialContext(true, CompleteOperation));
    }

    public void CompleteOperation()
    {
        reading?.Dispose();
        Completed = true;
    }
}

/// <summary>Asks again at the home, at growing intervals, while the player has only just begun.</summary>
public sealed class ConnectWithSocialAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    public override float Priority => AuthorityPriority.ConnectWithSocial;

    public override bool CanWait => true;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (ServiceLocator.RuzuraDeze is not { SocialNetwork: null, OpenCount: <= 1 } || !ConnectWithSocialSceneController.CanShow
            || !ConnectWithSocialNewPlayer.IsWanted || ServiceLocator.LoginService.IsCodeWanted)
            return AuthorityDirective.Continue;
        ServiceLocator.NavigationSystem.EnqueueNavigation(
            ConnectWithSocialSceneController.SceneName, new ConnectWithSocialContext(false, null));
        return AuthorityDirective.Break;
    }
}
