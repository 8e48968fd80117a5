using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Competition;

public sealed class TrophiesManager : BaseBundleDownloader<TrophiesConfig>
{
    public override string BundleAssetName => "trophies_v42";
}

/// <summary>The pictures of the cups.</summary>
public sealed class TrophiesConfig : BaseBundleConfig
{
    public Trophy[] trophies = [];

    public sealed record Trophy(Sprite? trophy, string tournamentKey, int times = 0);
}

/// <summary>A cup on its shelf; one that was never won is drained of colour.</summary>
public sealed class UITrophy : Component
{
    public Image picture = null!;
    public TextLabel nameText = null!;
    public TextLabel counterText = null!;

    public void Init(TrophiesConfig.Trophy trophy, float scaleModifier)
    {
        var isWon = trophy.times > 0;
        (picture.Sprite, picture.Enabled) = (trophy.trophy, trophy.trophy is not null);
        (picture.Material, picture.Color) = isWon ? (null, Color.White) : (Material.Grey, Color.White.WithAlpha(0.45f));
        nameText.Text = trophy.tournamentKey.GetLocalization() ?? "TROPHÉE";
        counterText.Text = isWon ? $"x{trophy.times}" : "";
        picture.Transform.LocalScale = System.Numerics.Vector3.Zero;
        picture.Transform.TweenScale(scaleModifier, 0.35);
    }
}
