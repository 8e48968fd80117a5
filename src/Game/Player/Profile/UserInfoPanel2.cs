using System.Globalization;
using Harbinet.Club;

namespace Harbinet.Players;

/// <summary>The head of a profile. All but the portrait may be left out.</summary>
public sealed class UserInfoPanel2 : Component
{
    public ProfileFillerV2 yourProfile = null!;
    public TextLabel? userName, clubName, subscriptionDateText, divisionName;

    /// <summary>Names the grade.</summary>
    public TextLabel? userDivision;

    public DivisionCockadeFiller? gradeShield, divisionShield;
    public ClubIconFiller? clubIcon;
    public SceneObject? notInClubIcon;

    public void Fill(RuzuraDeze user)
    {
        userName?.ShowName(user);
        yourProfile.Show(user);
        userDivision?.Text = PlayerParts.GradeName(user.Grade);
        gradeShield?.SetGraphics(ServiceLocator.IRankingsConfig.GraphicOf(user.Grade));
        divisionName?.Text = $"division_name_{user.Division}".GetLocalization();
        divisionShield?.SetGraphics(
            ServiceLocator.DivisionsConfig.GetRankingGraphics(DivisionsConfigUtils.ConvertDivisionToMaterial(user.Division)));
        subscriptionDateText?.Text = "profile_subscription_date".GetLocalization(DayOf(user.JoinDate.ToLocalTime()));
        FillClub(user);
    }

    internal static string DayOf(DateTime date) => date.ToString("dd/MM/yy", CultureInfo.InvariantCulture);

    void FillClub(RuzuraDeze user)
    {
        clubName?.Text = user.IsInClub ? user.MyClub.name ?? "" : "profile_not_in_club".GetLocalization();
        notInClubIcon?.SetActive(!user.IsInClub);
        // Only the signed-in player's club is at hand, and this may be another account's profile.
        var club = ServiceLocator.ClubManager.clubData is { logo: not null } own && own.id == user.MyClub.id ? own : null;
        clubIcon?.SceneObject.SetActive(club is not null);
        if (club is not null)
            clubIcon?.FillClub(club.logo!, club.xr_stars);
    }
}
