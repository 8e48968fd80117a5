namespace Harbinet.Players;

/// <summary>The older head of a profile, filled from plain values: name, picture, experience and rank. Any part may be left out.</summary>
public sealed class UserInfoPanel : Component
{
    public TextLabel? userName, userExp, userLevel;
    public RawImage? userPic;
    public BarFillerV2? userExpBar;
    public SceneObject? levelContainer;
    public DivisionCockadeFiller? DivisionCockade;
    public Image? edge;

    /// <param name="picture">Shown when there is no social id.</param>
    public void Fill(
        string name, long experience, IntRange range, int level, SocialNetwork? network, string? socialId, Texture? picture,
        int division, string? avatarId, string? passEnd, string? extraPassEnd)
    {
        if (socialId is null)
            userPic?.Texture = picture ?? ServiceLocator.AvatarsBundleConfig.defaultData;
        else
            TextureFiller.GetTexture(network, socialId, avatarId, texture => userPic.OrNull()?.Texture = texture);
        FillAllButImage(name, experience, range, level, division, passEnd, extraPassEnd);
    }

    public void FillAllButImage(
        string name, long experience, IntRange range, int level, int division, string? passEnd, string? extraPassEnd)
    {
        if (name.Length > 0)
            userName?.ShowName(new() { Username = name, MonthlyPassEndDate = passEnd, ExtraMonthlyPassEndDate = extraPassEnd });
        FillExperience(experience, range, level);
        var ranks = ServiceLocator.IRankingsConfig;
        InitDivision(ranks.GetRankingGraphics(ranks.ConvertRankToMaterial(division)));
    }

    public void FillExperience(long experience, IntRange range, int level)
    {
        var (gained, needed) = (experience - range.Min, range.Max - range.Min);
        userExp?.Text = $"{gained}/{needed}";
        userExpBar?.UpdateGraphic(needed == 0 ? 0 : (float)gained / needed, 1);
        userLevel?.Text = level < 1 ? "" : $"{level}";
        if (level >= 1)
            levelContainer?.SetActive(true);
    }

    public void InitDivision(IRankingGraphic graphic)
    {
        DivisionCockade?.SetGraphics(graphic);
        edge?.SceneObject.SetActive(true);
        edge?.Sprite = graphic.Frame;
    }

    protected override void OnEnable() => edge?.SceneObject.SetActive(false);
}
