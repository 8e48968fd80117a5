using Harbinet.Economy;
using Harbinet.NewHome.Home21Tutorial;
using Harbinet.Notifications;
using Harbinet.Support;
using ZivazoV2;

namespace Harbinet.Home;

/// <summary>What the home brings along itself.</summary>
sealed class HomeOwnParts : IHomeFeature
{
    public void AddTo(HomeParts home)
    {
        home.AddMenuButton<HomeButtonController>(30, "glyphs/home", "menu_home");
        home.AddSideButton(
            HomeSide.Right, 10, Opening(SettingsPanelSceneController.SceneName, "icons/gear", "settings_title").Named("settings")
                .With<HelpDeskStatus>(static it =>
                    (it.config, it.fetchMode) = (ServiceLocator.HelpDeskConfig, HelpDeskStatus.FetchMode.Enable))
                .With<HelpDeskNews>().WithBadge(Vector2.One, -24, -16));
        home.AddSideButton(HomeSide.Right, 20, Opening(NewsController.SceneName, "home/side-news", "news_title").Named("news")
            .With<NewsNotificationButton>().WithBadge(Vector2.One, -24, -16));
        home.AddResident<NeighbourPictures>();

        home.AddCheck<AccessFlowV2Authority>(CheckPlace.Home);
        home.AddCheck<HomeTourAuthority>(CheckPlace.Home);
        home.AddCheck<HomeInactivityPopup>(CheckPlace.Both);
        home.AddCheck<RatingEnterPanelAuthority>(CheckPlace.Chooser);
        home.AddCheck<DoublePrizeAuthority>(CheckPlace.Chooser);
        home.AddCheck<NewsPopupAuthority>(CheckPlace.Home);
        home.AddCheck<InfoAuthorityCheck>(CheckPlace.Home);
        home.AddCheck<FireEventExtensionAuthority>(CheckPlace.Home);
    }

    static Element Opening(string scene, string icon, string captionKey) =>
        HomeLook.SideButton(icon, captionKey.GetLocalization(), null).With<LoadSceneButton>(it => it.sceneName = scene);
}
