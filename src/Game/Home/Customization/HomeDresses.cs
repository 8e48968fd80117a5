namespace Harbinet.App;

/// <summary>The templates that the home's packs can name.</summary>
static class HomeDresses
{
    [SceneTemplate("play-with-bunting")]
    static Element PlayWithBunting() => Area(Picture("ui/bunting").Top(84, 2, 18)).Named("bunting");
}
