namespace Harbinet.Players;

/// <summary>The looks of the grades, or of the divisions.</summary>
public abstract class RankingGraphicsConfig
{
    /// <summary>A material without a look of its own gets the first.</summary>
    public abstract IRankingGraphic GetGraphics(Enum material);

    protected static T Find<T>(List<T> graphics, Enum material) where T : IRankingGraphic, new() =>
        graphics.Find(graphic => graphic.Rank.Equals(material)) ?? graphics.FirstOrDefault() ?? new T();

    /// <summary>
    /// A frame is drawn round a picture 200 wide. Its own size is set so that a portrait's scaling keeps that proportion.
    /// </summary>
    protected static Sprite Frame(string key) =>
        new(Sprites.Get(key).Texture, pixelsPerUnit: 100 * 200 * ProfileFillerV2.FrameScalePerUnit) { Name = key };
}
