namespace Harbinet.Players;

[Scene(SceneName)]
sealed class MedalsInfoPopupScene : PopupScene<MedalsInfoPopupController>
{
    public const string SceneName = "MedalsInfoPopup";

    protected override PopupShape? Shape => PopupShape.OfHeight(900);

    protected override Element Content(MedalsInfoPopupController popup) =>
        PopupPanel("profile_tab_medals".GetLocalization(), popup.Close, false,
            Text("medals_info_how".GetLocalization(), 32, Theme.Muted, FontWeight.SemiBold, wrap: true).Top(110, 96, 70),
            Step("medals_info_sizes", 3, popup.sizes).Top(300, 224, Theme.PanelPadding),
            Step("medals_info_seasons", 4, popup.seasons).Top(300, 544, Theme.PanelPadding));

    static Element Step(string key, int medals, List<Image> images) => Well(
        Row(32, [.. Enumerable.Repeat(Icon("medals/empty", 200).Out<Image>(images.Add), medals)]).Top(200, 16),
        Text(key.GetLocalization(), 30).Bottom(48, 22, 24));
}

/// <summary>Explains the medals with the gold ones: in their sizes, and of each season.</summary>
public sealed class MedalsInfoPopupController : PopupSceneController
{
    static readonly Season[] SeasonOrder = [Season.Summer, Season.Autumn, Season.Spring, Season.Winter];

    public readonly List<Image> sizes = [], seasons = [];

    protected override void OnEnable()
    {
        base.OnEnable();
        var medals = ServiceLocator.MedalsBundleConfig;
        var current = ServiceLocator.SeasonBundle.CurrentSeason;
        foreach (var (index, image) in sizes.Index())
        {
            var size = MedalType.Small + index;
            image.Sprite = medals[current]?[MedalMaterialType.Gold]?[size] ?? medals[Season.Autumn]?[MedalMaterialType.Gold]?[size];
        }

        foreach (var (season, image) in SeasonOrder.Zip(seasons))
            image.Sprite = medals.PictureOf(season, MedalMaterialType.Gold, MedalType.Large);
    }
}
