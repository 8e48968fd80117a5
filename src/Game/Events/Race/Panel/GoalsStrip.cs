namespace Harbinet.Events;

/// <summary>The dark strip with the gifts of the week. During a hay event it is higher, and says where hay comes from.</summary>
static class GoalsStrip
{
    const float Edge = 16;

    public static Element Build(RacePanelControllerV2 race, PersonalGoalsController goals) => Area(
            Picture("ui/plate-dark").Fill().OutsideLayout().Out<Image>(image => goals.header.goalsPanelBackground = image),
            Strip(goals))
        .WithHay(race).Do(built => goals.strip = built);

    /// <summary>During a hay event a line about it stands above what is there.</summary>
    public static Element WithHay(this Element section, RacePanelControllerV2 race) => section.With<VerticalLayoutGroup>(layout =>
    {
        layout.ChildControlWidth = layout.ChildControlHeight = true;
        layout.ChildForceExpandWidth = layout.ChildForceExpandHeight = true;
        race.sectionLayouts = [.. race.sectionLayouts, layout];
    }).Containing(Area(
            HorseRaceHayInfoBarControllersto.Build().Fill(30, 0, 190),
            HorseRaceHayIconController.Build().Out<HorseRaceHayIconController>(static hay => hay.autoShowBalloon = false)
                .Scaled(0.82f).At(new Vector2(1, 0.5f), -96))
        .OutsideLayout().Top(52, 12, 12).Hidden().Do(built => race.hayInformation = [.. race.hayInformation, built]));

    static Element Strip(PersonalGoalsController goals) => Area(
        Picture("ui/well-dark").Inset(Edge),
        Area(
            ScrollView(Axis.Horizontal, 0).Do(built =>
            {
                goals.scrollRect = built.GetComponent<ScrollRect>()!;
                (goals.viewport, goals.content) = (built.RectTransform!, goals.scrollRect.Content!);
                var row = goals.content.GetComponent<HorizontalLayoutGroup>()!;
                (row.ChildControlWidth, row.ChildForceExpandHeight) = (false, true);
                goals.scrollRect.OnValueChanged.AddListener(goals.OnScrollRectPositionChanged);
            }),
            Flag(goals, isLeft: true), Flag(goals, isLeft: false)
        ).Inset(Edge + 4).Do(built => goals.activePanel = built),
        Row(24, Icon("ui/step-done", 84), WhiteText("race_goals_ended".GetLocalization(), 34))
            .Inset(Edge).Hidden().Do(built => goals.endedPanel = built),
        Picture("ui/picture-frame").Inset(Edge).Out<Image>(image => goals.header.goalsMaskLeft = goals.header.goalsMaskRight = image))
        .Layout(flexibleHeight: 1);

    /// <summary>Rides at the end of what is filled.</summary>
    public static Element Counter() => Picture("ui/balloon").Size(116, 60).Named("score").Containing(
            Icon("icons/race-donation", 40).At(new Vector2(0, 0.5f), 30, 2),
            Text("0", 30, weight: FontWeight.ExtraBold).Fill(46, 4, 8, 2));

    static Element Flag(PersonalGoalsController goals, bool isLeft) =>
        Area(Picture("race/gift-flag").Size(84, 92).At(new Vector2(0.5f)).Named("Face")
                .Do(built => built.Transform.LocalScale = new Vector3(isLeft ? -1 : 1, 1, 1)))
            .Size(84, 92).At(new Vector2(isLeft ? 0 : 1, 0.5f), isLeft ? 48 : -48, 16).Hidden().Pressable(() => goals.OnFlagClicked(isLeft))
            .Named(isLeft ? "gift-left" : "gift-right").Do(built =>
            {
                if (isLeft)
                    goals.leftFlag = built;
                else
                    goals.rightFlag = built;
            });
}
