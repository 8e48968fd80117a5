namespace Harbinet.Events;

/// <summary>Parts that the race's packs ask for by name.</summary>
static class RaceSkin
{
    [SceneTemplate("race-shelf")]
    public static Element Shelf() => Picture("race/shelf").Fill();

    [SceneTemplate("race-shelf-harvest")]
    public static Element HarvestShelf() => Picture("race/shelf-harvest").Fill();

    /// <summary>The ground of the prizes.</summary>
    [SceneTemplate("race-board")]
    public static Element Board() => Picture("ui/plate-dark").Fill();

    [SceneTemplate("race-step-gather")]
    public static Element Gather() => Step("gather");

    [SceneTemplate("race-step-feed")]
    public static Element Feed() => Step("feed");

    [SceneTemplate("race-step-rise")]
    public static Element Rise() => Step("rise");

    static Element Step(string picture) => Icon($"race/step-{picture}", 264).At(new Vector2(0.5f));
}
