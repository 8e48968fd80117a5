namespace Harbinet.App;

/// <summary>What a season's pack brings for the monthly pass.</summary>
public sealed class MonthlyPassAssets
{
    public Sprite?[] headerSprite = [];

    /// <summary>The header of the present data; the pack's first one when there is none of that name.</summary>
    public static Sprite Current => Of(ServiceLocator.MonthlyPassDataGetter.MonthlyPassHeader?.imageId);

    public static Sprite Of(string? id) =>
        (ServiceLocator.SeasonBundle.BundleConfig?.monthlyPassAssets ?? new()).HeaderSprite(id ?? "") ?? Sprites.Get("pass/header-autumn");

    public Sprite? HeaderSprite(string id) =>
        Sprites.Find($"pass/header-{id}") ?? Array.Find(headerSprite, static header => header is not null);
}
