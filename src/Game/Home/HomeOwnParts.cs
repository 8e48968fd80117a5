using ZivazoV2;

namespace Harbinet.Home;

/// <summary>What the home brings along itself.</summary>
sealed class HomeOwnParts : IHomeFeature
{
    public void AddTo(HomeParts home)
    {
        home.AddMenuButton<HomeButtonController>(30, "glyphs/home", "menu_home");

        home.AddCheck<HomeInactivityPopup>(CheckPlace.Both);
        home.AddCheck<RatingEnterPanelAuthority>(CheckPlace.Both);
        home.AddCheck<FireEventExtensionAuthority>(CheckPlace.Home);
    }
}
