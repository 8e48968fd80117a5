using System.Collections;

namespace Harbinet.Home;

/// <summary>Names the item that unfolds once the list is there.</summary>
public sealed record NewsSceneControllerContext(string NewsId) : ISceneContext;

/// <summary>Lists the news as cards, of which one is unfolded at a time.</summary>
public sealed class NewsController : PopupSceneController
{
    public const string SceneName = "NewsPopup";

    /// <summary>What hasn't loaded by then isn't waited for.</summary>
    const double LongestWait = 5;

    const string UnfoldedItem = "unfolded";

    public ScrollRect newsScroll = null!;
    public SceneObject noNews = null!;
    public SceneObject spinner = null!;
    public float newsPopDelay = 0.1f;

    readonly List<NewsContainer> allNews = [];

    public NewsController() => maintainPrevious = true;

    /// <summary>What the cards need, folded and unfolded as they are now; 0 without any.</summary>
    public float ListHeight => allNews.Where(static card => card.SceneObject.ActiveSelf).Sum(static card => card.Height + Theme.ButtonGap);

    /// <summary>Whoever comes back from where an item has led finds that item again.</summary>
    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        StopAllRoutines();
        StartRoutine(
            Process(ScenesOmnibus.GetDraft(SceneName).GetValueOrDefault(UnfoldedItem) ?? (context as NewsSceneControllerContext)?.NewsId));
    }

    public void OnNewsClicked(NewsContainer clicked, int index)
    {
        ScenesOmnibus.GetDraft(SceneName)[UnfoldedItem] = clicked.IsUnfolded ? clicked.NewsInfo.id : "";
        foreach (var card in allNews.Where(card => card != clicked))
            card.CloseNews();
        Tweens.Kill(newsScroll);
        // The end of a longer list wouldn't show a card from its middle.
        newsScroll.TweenVerticalNormalizedPosition(
            index == 0 ? 1 : allNews.Count <= 3 ? 0 : 1 - (float)index / (allNews.Count - 1), NewsContainer.PunchingDuration + 0.05);
    }

    IEnumerator Process(string? newsId)
    {
        allNews.Clear();
        newsScroll.Content!.Clear();
        var frame = GetComponentInChildren<PopupFrame>()!;
        foreach (var news in ServiceLocator.NewsDataGetter.ValidNews)
        {
            var card = NewsContainer.Build()(newsScroll.Content!).GetComponent<NewsContainer>()!;
            card.Fill(news, OnNewsClicked, allNews.Count);
            card.Resized = frame.FindPlace;
            card.DownloadImage().Forget();
            allNews.Add(card);
        }

        frame.FindPlace();
        noNews.SetActive(allNews.Count == 0);
        spinner.SetActive(allNews.Count > 0);
        var latest = Time.Now + LongestWait;
        yield return new WaitUntil(() =>
            Time.Now > latest || allNews.TrueForAll(static card => card is { LoadedImage: true, LoadedRedeemable: true }));

        spinner.SetActive(false);
        foreach (var card in allNews.Where(static card => !card.LoadedRedeemable))
            card.SceneObject.SetActive(false);
        var shown = allNews.FindAll(static card => card.SceneObject.ActiveSelf);
        frame.FindPlace();
        noNews.SetActive(shown.Count == 0);
        foreach (var card in shown)
        {
            card.ShowNews();
            yield return new WaitForSeconds(newsPopDelay);
        }

        yield return new WaitForSeconds(newsPopDelay);
        // A quick player has chosen already.
        if (!shown.Exists(static card => card.IsUnfolded))
            shown.Find(card => card.NewsInfo.id == newsId)?.OnNewsClicked();
    }
}

[Scene(NewsController.SceneName)]
sealed class NewsPopupScene : PopupScene<NewsController>
{
    NewsController? news;

    protected override PopupShape? Shape =>
        ScreenShape.IsLandscape
            ? new(new(1240, MathF.Min(920 + ScreenShape.SpareHeight / 2, Height)))
            : PopupShape.OfHeight(MathF.Min(1400, Height));

    float Height => news?.ListHeight is > 0 and var list ? list + 122 : 760;

    protected override void SetUp(NewsController popup) => news = popup;

    protected override Element Content(NewsController popup) => PopupPanel("news_title".GetLocalization(), popup.Close, false,
        ScrollView(Axis.Vertical, Theme.ButtonGap).Out<ScrollRect>(list => popup.newsScroll = list).WithScrollbar(isInMargin: true)
            .Fill(Theme.PanelPadding, 44, Theme.PanelPadding, 92),
        Area(
            Icon("notices/news", 300).At(new Vector2(0.5f), 0, 90),
            Text("news_none_title".GetLocalization(), 44, weight: FontWeight.ExtraBold).Size(800, 60).At(new Vector2(0.5f), 0, -120),
            Text("news_none".GetLocalization(), 32, Theme.Muted, wrap: true).Size(620, 100).At(new Vector2(0.5f), 0, -210)
        ).Named("no-news").Hidden().Do(built => popup.noNews = built),
        BusySign(100, Theme.Teal).Named("spinner").Hidden().Do(built => popup.spinner = built));
}
