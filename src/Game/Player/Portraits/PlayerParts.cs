namespace Harbinet.Players;

/// <summary>The parts by which screens show players. Use with <c>using static</c>.</summary>
public static partial class PlayerParts
{
    /// <summary>How far the canvas of a frame reaches past its picture, as a share of the picture's width.</summary>
    const float FrameReach = 0.3f;

    /// <summary>
    /// The signed-in player. The size is that of the picture; the frame stands out by up to three tenths of it all round.
    /// </summary>
    public static Element MyPortrait(float size) => FramedPortrait<MyProfileFillerV2>(size);

    /// <inheritdoc cref="FramedPortrait{T}"/>
    public static Element PlayerPortrait(float size, RuzuraDeze? user = null) =>
        FramedPortrait<ProfileFillerV2>(size).Do(built =>
        {
            if (user is not null)
                built.GetComponent<ProfileFillerV2>()!.Show(user);
        });

    /// <summary>A picture of that size with room for a rank's frame round it; its <see cref="ProfileFillerV2"/> fills both.</summary>
    public static Element FramedPortrait<T>(float size, Action<T>? setUp = null) where T : ProfileFillerV2, new() => parent =>
    {
        var built = Area(Around("ui/shadow-round", size / 200, 0.8f)).Size(size, size).Layout(size, size).Named("Portrait")(parent);
        var picture = Area().Named("Picture")(built.Transform).AddComponent<RawImage>(image =>
            (image.Texture, image.RaycastTarget) = (Sprites.Get("portraits/default").Texture, false));
        var grade = Picture("ranks/grade-frame-beginner").Named("Grade frame").Hidden()(built.Transform);
        var division = Picture("ranks/frame-wood").Inset(-size * FrameReach).Named("Division frame").Hidden()(built.Transform);
        var cockade = RankShield(size * 0.5f).At(new Vector2(0.5f, 0)).Hidden()(built.Transform);
        built.AddComponent<T>(filler =>
        {
            (filler.userPic, filler.divisionCockade) = (picture, cockade.GetComponent<DivisionCockadeFiller>()!);
            (filler.gradeFrame, filler.divisionFrame) = (grade.GetComponent<Image>()!, division.GetComponent<Image>()!);
            setUp?.Invoke(filler);
        });
        return built;
    };

    /// <summary>The shield of a grade or a division, for its <see cref="DivisionCockadeFiller"/> to fill.</summary>
    public static Element RankShield(float size) => Icon("ranks/shield-wood", size).Named("Shield")
        .Containing(WhiteText("", size * 0.42f))
        .With<DivisionCockadeFiller>(it =>
            (it.shield, it.number) = (it.GetComponent<Image>()!, it.SceneObject.GetComponentInChildren<TextLabel>(includeInactive: true)!));

    /// <summary>The emblem of one grade.</summary>
    public static Element GradeShield(int grade, float size) =>
        RankShield(size).With<RankShieldFiller>(it => (it.rank, it.cockade) = (grade, it.GetComponent<DivisionCockadeFiller>()!));

    /// <summary>On the portrait of whoever the computer plays for.</summary>
    public static Element ComputerSign(float size) => Picture("ui/badge-suit").Size(size, size).Named("computer")
        .Containing(Icon("glyphs/computer", size * 0.58f, Theme.Ink));

    /// <summary>Below the name of a club or a player that the computer plays.</summary>
    public static Element ComputerPill() =>
        Picture("ui/pill-dark").Size(200, 46).Named("computer").Containing(IconAndText("glyphs/computer", 28, Theme.Mist,
            WhiteText("rival_computer".GetLocalization(), Theme.LabelText, FontWeight.Bold, color: Theme.Mist), gap: 8).Fill(10, 4, 10, 0));

    /// <summary>For a label that shows what a player typed: nothing in it counts as markup.</summary>
    public static Element Verbatim(this Element text) => text.Out<TextLabel>(static label => label.RichText = false);

    /// <summary>Shows a player's name in its display form, in the colours of the pass if one is running.</summary>
    public static void ShowName(this TextLabel label, RuzuraDeze user, Color? plainColor = null)
    {
        (label.RichText, label.Text) = (false, RuzuraDeze.FormatUserName(user.Username));
        label.SetUserNameColor(user.MonthlyPassEndDate, user.ExtraMonthlyPassEndDate, plainColor);
    }

    public static string GradeName(int grade) =>
        UserGradeConfig.Grade.KeyOf(ServiceLocator.IRankingsConfig.GetRank(grade).ID).GetLocalization();
}
