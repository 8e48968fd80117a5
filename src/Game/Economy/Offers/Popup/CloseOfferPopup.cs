using Zivazo.StoreV2;

namespace Harbinet.Store;

/// <summary>The popup is the whole window; each offer's template brings its own paper.</summary>
[Scene(CloseOfferPopup.SceneName)]
sealed class HomeOfferScene : PopupScene<CloseOfferPopup>
{
    // What is bought flies to the counters.
    protected override void SetUp(CloseOfferPopup popup) =>
        popup.visibilityP = popup.visibilityL = NewHome.UserInfoBarComponent.InfoBarVisibility.OnlyCurrency;

    protected override Element Content(CloseOfferPopup popup) => Area().Do(body =>
        popup.offerContainerController = body.AddComponent<OfferContainerController>(it => it.content = body.Transform));
}

/// <summary>Opens with a <see cref="HomeOfferSceneContext"/>.</summary>
public sealed class CloseOfferPopup : PopupSceneController
{
    public const string SceneName = "HomeOfferPopup";

    public OfferContainerController offerContainerController = null!;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is HomeOfferSceneContext { Container: not null } offer)
        {
            offerContainerController.Fill(offer, isFakePopup: false);
            return;
        }

        ExceptionHandler.HandleException(new ArgumentException("Passed container is null"));
        Close();
        ToastManager.ShowLocalized("RequestError", ToastType.Error);
    }
}
