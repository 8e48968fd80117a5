namespace Harbinet.Players;

/// <summary>A share of one as a pie, with the per cent beside it.</summary>
public sealed class UserPiePercentageStatisticsUI : Component
{
    public Image pieImage = null!;
    public TextLabel pieValue = null!;

    public static Element Build(float share) => Area(
            Picture("ui/step-later").Fill(),
            Picture("ui/step-current").Fill(6)
                .Out<Image>(static it => (it.ImageType, it.FillMethod) = (ImageType.Filled, FillMethod.Radial360)).Named("pie"),
            WhiteText("", 34).Named("share"))
        .With<UserPiePercentageStatisticsUI>(it =>
        {
            (it.pieImage, it.pieValue) =
                (it.SceneObject.Find("pie")!.GetComponent<Image>()!, it.SceneObject.Find("share")!.GetComponent<TextLabel>()!);
            it.SetPieValues(share);
        });

    public void SetPieValues(float share)
    {
        pieImage.FillAmount = share;
        pieValue.Text = $"{share * 100:0}%";
    }
}
