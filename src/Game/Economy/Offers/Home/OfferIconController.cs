using Harbinet.Sorvel.Offers;
using Harbinet.Sorvel.Purchasing;
using Zivazo.StoreV2;

namespace Harbinet.Store.OfferTool.Display;

/// <summary>An offer's button on the home screen: its icon, its name in a word, and its count-down.</summary>
public sealed class OfferIconController : BaseOfferButtonDisplayer
{
    public Transform iconSocket = null!;
    public TimerController timerController = null!;
    public TextLabel timerText = null!;
    public TextLabel nameText = null!;
    public SceneObject timerContainer = null!;

    public void NavigateToOffer() => Click();

    /// <summary>
    /// The popup's background is fetched now, so that the popup never opens without it. The answer holds for the run, so it can't depend on
    /// what is left to buy.
    /// </summary>
    public override async Task<bool> IsDisplayable(ContainerInstance container, CancellationToken cancel = default)
    {
        if (!await base.IsDisplayable(container, cancel))
            return false;
        var url = container.GetProperties<DefaultOfferData>()?.PopupBackgroundUrl ?? "";
        return container.Skips("Background")
            || url != "" && await Services.Get<IAssetLoader>().LoadAssetAsync<Texture>(url).InTime() is not null;
    }

    public override async Task Fill(ContainerInstance container, CancellationToken cancel = default)
    {
        await base.Fill(container, cancel);
        if (IsDestroyed)
            return;
        nameText.Text = $"{container.GetProperties<OfferTitleHandler.TitleLocalizationData>()?.TitleLocalizationId}_short".GetLocalization()
            ?? "offer".GetLocalization();
        OfferTimerDisplayer.Show(container, timerContainer, timerController, timerText);
        if (iconSocket.ChildCount == 0)
            ServiceLocator.StoreDirector.BundleConfig?.GetHomeOfferIcon(container.GetProperties<DefaultOfferData>()?.ButtonAssetId)
                ?.Build(iconSocket);
    }

    protected override void OnButtonClicked(ContainerInstance containerInstance) =>
        ServiceLocator.NavigationSystem.NavigateImmediate(CloseOfferPopup.SceneName, new HomeOfferSceneContext(containerInstance));
}
