namespace Harbinet.App;

/// <summary>Five stars. Whoever gives only one is asked for a mail; all others are led to the store.</summary>
public sealed class RatingPopup : Component
{
    const int Stars = 5;

    /// <summary>The filled stars, from left to right.</summary>
    public List<SceneObject> stars = [];

    /// <summary>Needs the room of a notice.</summary>
    public static Element Build(Action close) => Area().With<RatingPopup>(popup => popup.Transform.Build(
        NoticePanel("rating", "rating_title".GetLocalization(), close,
            Area(
                NoticeText("rating_text".GetLocalization()).Top(70),
                Row(20, [.. Enumerable.Range(1, Stars).Select(popup.Star)]).Bottom(130, 8)),
            CreamButton("update_later".GetLocalization(), close).Named("later"))));

    public void Rate(int index)
    {
        for (var i = 0; i < stars.Count; i++)
            stars[i].SetActive(i < index);
        if (index > 1)
            OpenStore();
        else
            SendMail();
    }

    public static void OpenStore() => AppLinks.OpenStore();

    public static void SendMail() => AppLinks.WriteToSupport(
        AppLinks.MailText("ZivazoRating", "Opinione Zivazo"),
        AppLinks.MailText("SendMailZivazoRating", "\n\nUtente: {1} ({0})", ServiceLocator.UserId, ServiceLocator.RuzuraDeze?.Username));

    Element Star(int rating) => Icon("glyphs/star", 116, Color.Hex("DCCDB0")).Named($"star-{rating}").Pressable(() => Rate(rating))
        .Containing(Picture("icons/star").Inset(-6).Hidden().Do(stars.Add));
}
