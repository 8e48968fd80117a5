namespace Harbinet.Economy;

static class PrizeLine
{
    /// <summary>Icon and amount of each part of a prize that the catalogue names.</summary>
    public static Element[] Of(string prize, float height, Color color) =>
    [
        .. new PrizeContainer(ServiceLocator.StoreManager.GetPrizeConfig(prize)?.prizes).Prizes.Select(part =>
            IconAndText("icons/coin", height * 1.3f, null, Text(part.Text, height, color, FontWeight.ExtraBold), gap: 8)
                .Do(built => built.GetComponentInChildren<Image>(includeInactive: true)!.Sprite = part.Sprite)),
    ];
}
