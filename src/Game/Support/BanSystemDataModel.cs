using Harbinet.Analytics.Events;
using Harbinet.Home;
using Harbinet.Players;
using Locale = Harbinet.Localization.Locale;

namespace Harbinet.Support;

/// <summary>What the player may not do at present, and until when. The server's pushes keep it up to date.</summary>
public sealed class BanSystemDataModel : BaseNotificationListener<BanSystemData>
{
    const int NewsPriority = 50;

    /// <summary>A ban or a warning has come or gone.</summary>
    public event Action? Changed;

    /// <summary>Nothing until the server has told it.</summary>
    public BanSystemData? BanSystemData { get; private set; }

    protected override NotificationCodeId NotificationId => NotificationCodeId.Ban;

    /// <param name="forUserId">The player's own bans without it. Of others the server tells only whether they may play.</param>
    public async Task<BanSystemData> GetData(string? forUserId = null, bool showBlackOverlay = false)
    {
        using var overlay = showBlackOverlay ? BlackOverlayLoadingComponent.Show() : null;
        var answer = await Services.Get<ISorvelClientV2>()
            .RpcAsync<BanSystemData>("Ban_GetData", new BanDataRequest { forUser = forUserId });
        if (string.IsNullOrEmpty(forUserId) || forUserId == ServiceLocator.UserId)
            ProcessNotification(answer);
        return answer;
    }

    public async Task<ReportResponse> ReportUser(string reportedId, ReportType reason)
    {
        using var overlay = BlackOverlayLoadingComponent.Show();
        var answer = await Services.Get<ISorvelClientV2>()
            .RpcAsync<ReportResponse>("Ban_ReportUser", new ReportRequest { ReportedId = reportedId, Reason = reason.ToString() });
        if (answer.Success)
            ServiceLocator.Analytics.SendEvent(SocialReport.GetWith(reportedId, reason.ToString()));
        return answer;
    }

    /// <summary>What a reporter is told: the truth about whether anybody reads it.</summary>
    public static string ThanksForReport => ServiceLocator.MainConfig.support.isAttended ? "report_sent_correctly" : "report_kept_unread";

    /// <summary>Whether chats are closed to the player. If so, a toast says for how long.</summary>
    public bool RefusesChat()
    {
        if (!BanSystemData.IsBanned(BanType.Chat))
            return false;
        var left = TimeLeft(BanSystemData.GetBanEndDate(BanType.Chat));
        ToastManager.Show(left > Ban.LongestTemporary
            ? "chat_banned_forever".GetLocalization()
            : "chat_banned".GetLocalization(left.ToTimerFormat(TimeFormatType.Adaptive4Numbers).Trim().Replace(' ', '\u00a0')),
            ToastType.Info);
        return true;
    }

    /// <summary>Tells the player of an own ban.</summary>
    /// <param name="navigateBack">Where confirming leads: back, or to the present scene anew.</param>
    public void ShowBanPopup(DateTime banEndDate, bool navigateBack)
    {
        var isForever = TimeLeft(banEndDate) > Ban.LongestTemporary;
        Show(navigateBack, new()
        {
            descriptionKey = isForever ? "cheater_permanent_ban" : "cheater_temporary_ban",
            endTimerDate = isForever ? null : banEndDate.ToUniversalTime(),
        });
    }

    /// <summary>Tells the player that somebody else can't be invited.</summary>
    public void ShowOtherBannedPopup(DateTime banEndDate, bool navigateBack)
    {
        var left = TimeLeft(banEndDate);
        Show(navigateBack, new()
        {
            alertLevel = WarningPopupAlertLevel.Low,
            descriptionKey = left > Ban.LongestTemporary
                ? "report_cant_invite_permanent"
                : left > TimeSpan.FromDays(1)
                    ? "report_cant_invite".GetLocalization((int)Math.Ceiling(left.TotalDays))
                    : "report_cant_invite_hours".GetLocalization((int)Math.Ceiling(left.TotalHours)),
        });
    }

    /// <summary>An item for each ban and each warning, in the language of the moment.</summary>
    public News[] GetNews()
    {
        if (BanSystemData is not { } data)
            return [];
        var now = ServiceLocator.NowProvider.UtcNow;
        return
        [
            .. data.Bans.Select(ban => ToNews(ban.news, Math.Max(1, (int)MathF.Round((float)(ban.endDate.ToDateTime() - now).TotalHours)))),
            .. data.Warnings.Select(warning => ToNews(warning)),
        ];
    }

    protected override void ProcessNotification(BanSystemData data)
    {
        BanSystemData = data;
        Changed?.Invoke();
    }

    static TimeSpan TimeLeft(DateTime end) => end.ToUniversalTime() - ServiceLocator.NowProvider.UtcNow;

    static void Show(bool navigateBack, WarningPopupDataContext notice)
    {
        notice.titleKey = "cheater_ban_title";
        notice.picture = "banned";
        notice.confirmButtonKey = "cheater_confirm_button";
        notice.originalScene = navigateBack ? "" : SceneManager.ActiveScene.Name;
        ServiceLocator.NavigationSystem.NavigateImmediate(WarningPopupScene.SceneName, notice);
    }

    static News ToNews(NewsData data, params object[] args)
    {
        var language = PhraseExtension.CurrentLocale ?? Locale.FR;
        return new()
        {
            id = data.Id,
            imageId = data.ImageId,
            titleKey = Phrase.Of(language, data.TitleKey.GetLocalization()),
            descriptionKey = Phrase.Of(language, data.DescriptionKey.GetLocalization(args)),
            schedule = data.Schedule,
            priority = NewsPriority,
            startOpened = true,
            autoOpenings = 1,
        };
    }
}

public static class BanSystemDataExtension
{
    /// <summary>Long past when there is no such ban. Only the first of a type counts.</summary>
    public static DateTime GetBanEndDate(this BanSystemData? data, BanType type) =>
        data?.Bans.FirstOrDefault(ban => ban.BanType == type) is { endDate: [_, ..] end } ? end.ToDateTime() : DateTime.MinValue;

    public static bool IsBanned(this BanSystemData? data, BanType type) => data.GetBanEndDate(type) > ServiceLocator.NowProvider.UtcNow;
}

/// <summary>The start-up step that asks for the player's own bans.</summary>
public sealed class BanSystemInitialization : AppLoadingOperation
{
    public override void Run() => Fetch().Forget();

    async Task Fetch()
    {
        try
        {
            await ServiceLocator.BanSystemDataModel.GetData();
            Completed = true;
        }
        catch (Exception error)
        {
            await RunAgain(error);
        }
    }
}
