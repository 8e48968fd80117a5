using System.Globalization;
using Harbinet.Club;

namespace Harbinet.ClubWarTower;

/// <summary>The header of a lesson, with clubs and scores that the lesson makes up.</summary>
public sealed class ClubWarLogoTutorialController : ClubWarLogoController
{
    public void FillLogos(ClubLogoData myLogo, int myStars, string myName, ClubLogoData theirLogo, string theirName)
    {
        yourClub.FillClub(myLogo, myStars, myName);
        otherClub.FillClub(theirLogo, 0, theirName);
        (yourClubName.Text, otherClubName.Text) = (myName.EscapeMarkup(), theirName);
        otherClub.SceneObject.SetActive(true);
        otherClubNotFound.SceneObject.SetActive(false);
        computerSign?.SetActive(false);
    }

    public void UpdateFakeScoreAnimation(int yourScore, int otherScore, bool animate)
    {
        if (!animate)
        {
            yourClubScore.Text = yourScore.ToString(CultureInfo.InvariantCulture);
            otherClubScore?.Text = otherScore.ToString(CultureInfo.InvariantCulture);
            return;
        }

        PopScoreHorizontal(yourBandiera.LocalScale.X, yourBandiera, yourScore, yourClubScore);
        if (otherClubScore is not null)
            PopScoreHorizontal(otherBandiera.LocalScale.X, otherBandiera, otherScore, otherClubScore);
    }
}
