using System.Globalization;
using Harbinet.Scripts.SpriteRendererUI;

namespace Zivazo;

/// <summary>
/// A tiling background that stands where it stood when its rank was last shown. On a canvas its tiles are moved; otherwise its
/// material reads the offset from the picture's colour, one decimal digit in each channel.
/// </summary>
public sealed class BackgroundScroller : Component
{
    const string KeyPrefix = "[BackgroundScroller] Rank Shift";

    /// <summary>The same picture again and again, one tile longer than its window.</summary>
    public RectTransform? tiles;
    public float tileWidth;

    SpriteRendererUIAdapter? _sprite;
    float _scrollAmount;
    int _rank;
    bool _bottom;

    /// <summary>From 0 to 1; only the fraction of a larger number counts. It is remembered for the rank.</summary>
    public float ScrollAmount
    {
        get => _scrollAmount;
        set
        {
            _scrollAmount = Math.Clamp(value - MathF.Floor(value), 0, 1);
            Preferences.SetFloat(Key, _scrollAmount);
            SetScroll(_scrollAmount);
        }
    }

    string Key => KeyPrefix + _rank.ToString(CultureInfo.InvariantCulture) + _bottom;

    SpriteRendererUIAdapter? Sprite => _sprite.OrNull() ?? (_sprite = GetComponent<SpriteRendererUIAdapter>());

    /// <summary>A rank that was never shown begins at a random place.</summary>
    /// <param name="bottom">Which of the rank's two backgrounds this is.</param>
    public void SetRank(int rank, bool bottom)
    {
        (_rank, _bottom) = (rank, bottom);
        ScrollAmount = Preferences.HasKey(Key) ? Preferences.GetFloat(Key) : Chance.Shared.NextSingle();
    }

    public void SetScroll(float offset)
    {
        tiles?.AnchoredPosition = tiles.AnchoredPosition with { X = -MathF.Round(offset * tileWidth) };
        if (Sprite is not { } sprite)
            return;
        var thousandths = (int)MathF.Floor(offset * 1000);
        sprite.color = new Color(thousandths / 100 / 10f, thousandths / 10 % 10 / 10f, thousandths % 10 / 10f, sprite.color.A);
    }
}
