using Harbinet.PopupToolbox;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Zivazo.Core.DataModel;
using Locale = Harbinet.Localization.Locale;

namespace Harbinet.Home;

/// <summary>Gathers the news of the server, the popup service, the time tables and the bans.</summary>
public sealed class NewsDataGetter() : BaseRunTimeTypedDataGetter<NewsData>(NewsData.Module)
{
    const int TimeTablePriority = 10;

    IReadOnlyList<News> receivedNews = [];

    /// <summary>The popup service has answered, or failed to.</summary>
    public event Action? NewsReceived;

    /// <summary>The most important first. A faulty item is reported and left out; the others stay.</summary>
    public List<News> ValidNews =>
    [
        .. receivedNews.Concat(GetTimeTableNews()).Concat(ServiceLocator.BanSystemDataModel.GetNews())
            .Where(IsValid).OrderByDescending(static news => news.priority),
    ];

    static DateTime Now => ServiceLocator.NowProvider.UtcNow;

    public static async Task<List<News>> FetchPopupData()
    {
        try
        {
            var user = ServiceLocator.RuzuraDeze!;
            return ConvertPopupsToNews(await PopupToolboxClient.ForOurServer(ServiceLocator.PhraseLocalization!.TwoLetterISOLanguageName)
                .Fetch<PopupToolboxNews>("News", new(isSpender: user.MoneySpent > 0, joinDate: user.JoinDate)));
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            ExceptionHandler.HandleException(error);
            return [];
        }
    }

    public static List<News> ConvertPopupsToNews(PopupToolboxNews[]? popups) =>
        [.. (popups ?? []).Where(static popup => Now <= popup.active.to.ToDateTime()).Select(Convert)];

    public static IEnumerable<News> GetTimeTableNews() =>
        from table in ServiceLocator.TimeTableDataModel.GetTimeTables(Now)
        let told = table.Config.news
        where table.GameMode == GameMode.Zivazo && !string.IsNullOrEmpty(told?.imageId)
        select new News
        {
            id = table.Config.eventInstanceId,
            imageId = told.imageId,
            titleKey = told.titleTranslation ?? new(),
            descriptionKey = told.textTranslation ?? new(),
            buttonKey = told.buttonTranslation ?? new(),
            navigationScene = ChooseTablePanelScene.SceneName,
            schedule = new() { @from = table.Config.window.start, to = table.Config.window.end },
            priority = TimeTablePriority,
        };

    protected override void OnDataReceived(NewsData data) => Receive(data.news ?? []).Forget();

    async Task Receive(News[] own)
    {
        receivedNews = [.. own, .. await FetchPopupData()];
        NewsReceived?.Invoke();
    }

    static News Convert(PopupToolboxNews popup)
    {
        var language = PhraseExtension.CurrentLocale ?? Locale.FR;
        var button = Array.Find(popup.buttons, static button => button.key == "confirm");
        var more = popup.customData;
        return new News
        {
            id = popup.name,
            imageId = more.imageId,
            titleKey = Phrase.Of(language, popup.title),
            descriptionKey = Phrase.Of(language, popup.text),
            buttonKey = Phrase.Of(language, button.text),
            navigationScene = For("navigation", more.navigationScene),
            purchasableId = For("redeem", more.purchasableId),
            externalLink = For("link", more.link),
            schedule = new() { from = popup.active.from, to = popup.active.to },
            priority = more.priority,
            startOpened = more.startOpened,
            autoOpenings = more.autoOpenings,
        };

        string? For(string action, string? target) => button.action == action && target != "-" ? target : null;
    }

    static bool IsValid(News news)
    {
        try
        {
            if (news.Start > news.End)
                throw new ArgumentException($"It begins on {news.Start:O}, after its end.");
            return news.CanVisualizeNewsByVersion && news.IsTimeValid(Now)
                && (!news.HasRedeemablePurchasable || Remaining(news.purchasableId!) != 0);
        }
        catch (Exception error) when (error is ArgumentException or FormatException or OverflowException or KeyNotFoundException)
        {
            ExceptionHandler.HandleException(new InvalidDataException($"The news '{news.id}' is left out. {error.Message}", error));
            return false;
        }
    }

    static long Remaining(string purchasable) => Services.GetIfRegistered<ISorvelPurchasing>()?.GetPurchasableCached(purchasable)?.remaining
        ?? throw new KeyNotFoundException($"Error while searching purchasable: {purchasable}");
}
