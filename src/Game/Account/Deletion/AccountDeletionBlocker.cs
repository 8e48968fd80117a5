using Phrase = Harbinet.Localization.Phrase;

namespace Harbinet.AccountDeletion;

public enum AccountDeletionBlockerResult
{
    NoOp = 0,
    FacebookLogin = 1,
    AppleLogin = 2,
    DeviceLogin = 3,
    CancelDeletion = 4,
}

/// <summary>The blocker's screen.</summary>
public interface IAccountDeletionBlockerBehaviour
{
    IApiDictionary Apis { get; }

    /// <summary>Takes the days, hours, minutes and seconds that are left.</summary>
    Phrase TimerPhrase { get; }

    /// <summary>Takes the player's name.</summary>
    Phrase DescriptionPhrase { get; }

    /// <summary>The whole screen.</summary>
    bool ContainerActive { get; set; }

    bool BlockerActive { get; set; }

    bool NoSocialLinkMessageActive { get; set; }

    bool NoSocialCreateMessageActive { get; set; }

    bool FacebookButtonActive { get; set; }

    bool AppleButtonActive { get; set; }

    bool DeviceButtonActive { get; set; }

    bool CancelButtonEnabled { get; set; }

    string DescriptionText { get; set; }

    string TimerText { get; set; }
}

/// <summary>
/// Stands before an account that waits for its deletion. The player can call it off, leave the account, or watch the time run out.
/// </summary>
public sealed class AccountDeletionBlocker
{
    const string RequestError = "RequestError";
    const float ToastSeconds = 3.5f;

    readonly IAccountDeletionBlockerBehaviour behaviour;
    readonly ISorvelClientV2 client;
    readonly ITimeProvider time;
    readonly ISorvelConfig configService;
    readonly IAccountService accountService;
    AccountType currentAccountType;
    TaskCompletionSource<AccountDeletionBlockerResult>? returnTaskSource;
    CancellationTokenSource? cancellationTokenSource;

    public AccountDeletionBlocker(
        IAccountDeletionBlockerBehaviour behaviour, ISorvelClientV2 client, ITimeProvider time, ISorvelConfig configService,
        IAccountService accountService)
    {
        (this.behaviour, this.client, this.time, this.configService, this.accountService) =
            (behaviour, client, time, configService, accountService);
        behaviour.ContainerActive =
            behaviour.NoSocialLinkMessageActive = behaviour.NoSocialCreateMessageActive = behaviour.BlockerActive = false;
    }

    /// <summary>With the request's id, and the time since it was made.</summary>
    public event Action<string, TimeSpan>? RequestCanceled;

    public event Action<string, AccountType>? Login;

    public event Action? DeletionTimeout;

    public async Task<AccountDeletionBlockerResult> StartBlocker(AccountType accountType, string displayName)
    {
        behaviour.ContainerActive = false;
        return await StartBlocker(accountType, displayName, await client.RpcAsync<AccountDeletionResponse?>(behaviour.Apis.CheckDeletion));
    }

    /// <param name="pending">What the server has answered.</param>
    public async Task<AccountDeletionBlockerResult> StartBlocker(
        AccountType accountType, string displayName, AccountDeletionResponse? pending)
    {
        if (!(await configService.GetConfig<AccountDeletionConfig>(behaviour.Apis.ConfigId)).FeatureEnabled)
            return AccountDeletionBlockerResult.NoOp;
        currentAccountType = accountType;
        (behaviour.ContainerActive, behaviour.CancelButtonEnabled) = (false, true);
        returnTaskSource?.TrySetCanceled();
        returnTaskSource = new();
        if (string.IsNullOrWhiteSpace(pending?.Id))
            return AccountDeletionBlockerResult.NoOp;

        Block(displayName, pending);
        var result = await returnTaskSource.Task;
        if (result == AccountDeletionBlockerResult.CancelDeletion)
            RequestCanceled?.Invoke(pending.Id, time.GetUtcNow() - pending.CreationDate);
        else
            Login?.Invoke(pending.Id, result switch
            {
                AccountDeletionBlockerResult.FacebookLogin => AccountType.Facebook,
                AccountDeletionBlockerResult.AppleLogin => AccountType.Apple,
                _ => AccountType.Device,
            });
        return result;
    }

    public void LoginAsFacebook() => LoginAsSocial(AccountType.Facebook).Forget();

    public void LoginAsApple() => LoginAsSocial(AccountType.Apple).Forget();

    /// <summary>Only for a login that has a player: nobody makes a new account here, or links the one that is about to go.</summary>
    public async Task LoginAsSocial(AccountType accountType)
    {
        if (accountType == AccountType.Device)
            throw new InvalidOperationException("Cannot use LoginAsSocial with Device, use LoginAsDevice instead");
        ServiceLocator.LoginService.ExpectsLogin = true;
        if ((await accountService.Authenticate(accountType.ToString())).IsRegistered)
        {
            End(accountType == AccountType.Apple ? AccountDeletionBlockerResult.AppleLogin : AccountDeletionBlockerResult.FacebookLogin);
            return;
        }

        // Kept, it would be taken up at the next click without a question.
        await ServiceLocator.SocialManager.DropLogin();
        behaviour.BlockerActive = false;
        if (currentAccountType == AccountType.Device)
            behaviour.NoSocialLinkMessageActive = true;
        else
            behaviour.NoSocialCreateMessageActive = true;
    }

    public void LoginAsDevice() => End(AccountDeletionBlockerResult.DeviceLogin);

    public void CloseNoSocialLinkMessage() =>
        (behaviour.BlockerActive, behaviour.NoSocialLinkMessageActive, behaviour.NoSocialCreateMessageActive) = (true, false, false);

    public void CancelDeletion()
    {
        if (!behaviour.CancelButtonEnabled)
            return;
        behaviour.CancelButtonEnabled = false;
        Cancel().Forget();
    }

    async Task Cancel()
    {
        try
        {
            await client.RpcAsync(behaviour.Apis.CancelDeletion);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // The time runs on, so the player must be able to try again.
            behaviour.CancelButtonEnabled = true;
            ToastManager.ShowLocalized(RequestError, ToastType.Error, ToastSeconds);
            throw;
        }

        End(AccountDeletionBlockerResult.CancelDeletion);
    }

    void End(AccountDeletionBlockerResult result)
    {
        behaviour.ContainerActive = false;
        cancellationTokenSource?.Cancel();
        returnTaskSource?.TrySetResult(result);
    }

    void Block(string displayName, AccountDeletionResponse pending)
    {
        (behaviour.ContainerActive, behaviour.BlockerActive) = (true, true);
        behaviour.NoSocialLinkMessageActive = behaviour.NoSocialCreateMessageActive = false;
        cancellationTokenSource?.Cancel();
        cancellationTokenSource = new();
        behaviour.DescriptionText = behaviour.DescriptionPhrase.ToString(displayName);
        CountDown(pending.DeletionDate, cancellationTokenSource.Token).Forget();
        behaviour.FacebookButtonActive =
            currentAccountType != AccountType.Facebook && accountService.IsAvailable(nameof(AccountType.Facebook));
        // There is no telephone that this game runs on.
        behaviour.AppleButtonActive = false;
        behaviour.DeviceButtonActive = currentAccountType != AccountType.Device;
    }

    async Task CountDown(DateTime end, CancellationToken cancellation)
    {
        while (!cancellation.IsCancellationRequested && behaviour.ContainerActive)
        {
            var left = end - time.GetUtcNow();
            if (left <= TimeSpan.Zero)
            {
                DeletionTimeout?.Invoke();
                return;
            }

            behaviour.TimerText = behaviour.TimerPhrase.ToString(left.Days, left.Hours, left.Minutes, left.Seconds);
            await Frames.Delay(1);
        }
    }
}
