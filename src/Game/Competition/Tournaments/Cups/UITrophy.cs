using BalloonSystem;
using Harbinet.Tournament;

namespace Harbinet.Competition;

/// <summary>A cup on its shelf; one that was never won is drained of colour.</summary>
public sealed class UITrophy : Component
{
    public Image picture = null!;
    public TextLabel nameText = null!;
    public TextLabel counterText = null!;

    int times;

    public bool Empty { get; private set; } = true;

    public void Init(TrophiesConfig.Trophy trophy, float scaleModifier)
    {
        if (trophy.tournamentKey.Length == 0)
        {
            Reset();
            return;
        }

        var isWon = trophy.times > 0;
        (Empty, times) = (false, trophy.times);
        (picture.Sprite, picture.Enabled) = (trophy.trophy, trophy.trophy is not null);
        (picture.Material, picture.Color) = isWon ? (null, Color.White) : (Material.Grey, Color.White.WithAlpha(0.45f));
        nameText.Text = trophy.tournamentKey.GetLocalization() ?? "TROPHÉE";
        counterText.Text = isWon ? $"x{trophy.times}" : "";
        picture.Transform.LocalScale = Vector3.Zero;
        picture.Transform.TweenScale(scaleModifier, 0.35);
    }

    /// <summary>Says how far its owner has got with it.</summary>
    public void OnButtonPressed()
    {
        if (!Empty)
            BalloonManager.Show(new(picture.Transform,
                (times > 0 ? TournamentTrophiesController.GetTrophyLevelKey(times) : "trophy_never_won").GetLocalization())
            {
                TextSize = TextSize.Normal, ClosureType = ClosureType.FromAnyInput | ClosureType.Automatic,
            });
    }

    /// <summary>An empty place.</summary>
    public void Reset()
    {
        nameText.Text = counterText.Text = "";
        picture.Enabled = false;
        Empty = true;
    }
}
