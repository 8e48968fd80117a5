namespace Zivazo;

/// <summary>The sign of a step whose gold chest brings days without advertising: plain, or with a plus where such days add up.</summary>
public sealed class MonthlyPassNoAdsEnabler : Component
{
    public List<SceneObject> stepAds = [], stepNoAds = [];

    public static Element Build() => Area().Size(56, 56).Named("no-ads").With<MonthlyPassNoAdsEnabler>(static sign => sign.Transform.Build(
        Icon("icons/no-ads", 52).At(new Vector2(0.5f)).Do(sign.stepNoAds.Add),
        Area(Icon("icons/no-ads", 52).At(new Vector2(0.5f)), Icon("ui/badge-add", 28).At(new Vector2(1, 0), -4, 8)).Do(sign.stepAds.Add)));

    protected override void OnEnable()
    {
        var canAccumulateNoAds = ServiceLocator.MainConfig.videoRewards.noAdsAccumulationDays > 0;
        stepAds.ForEach(step => step.SetActive(canAccumulateNoAds));
        stepNoAds.ForEach(step => step.SetActive(!canAccumulateNoAds));
    }
}
