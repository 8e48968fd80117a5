using Harbinet.Club;
using Harbinet.Home;
using Harbinet.Players;
using static Harbinet.Engine.TextAlignment;

namespace Harbinet.Social;

/// <summary>News of a club that somebody has caused.</summary>
public abstract class ClubNewsData(ClubNotification news) : BaseScrollData
{
    public readonly string id = news.id, key = news.NotificationKey;
    public readonly RuzuraDeze sender = news.User;
    public readonly ClubNotificationType notificationType = news.TypeEnum;
}

/// <summary>Somebody recommends a club.</summary>
public sealed class NotificationShareClubData(ClubNotification news) : ClubNewsData(news)
{
    /// <summary>The club's id.</summary>
    public readonly string clubName = news.club_id;
}

/// <summary>Somebody wants to join the player's club.</summary>
public sealed class NotificationClubRequestJoinData(ClubNotification news) : ClubNewsData(news);

/// <summary>Something that has happened in the player's club.</summary>
public sealed class NotificationAdvData(ClubNotification news) : ClubNewsData(news);

public abstract class ClubNewsViewCell : BaseScrollViewCell
{
    public TextLabel text = null!;
    public ProfileFillerV2 profileFiller = null!;

    protected string id = "";
    protected ClubNewsData? row;

    protected static ClubReloadEvent ReloadEvent => ServiceLocator.ClubReloadEvent;

    protected static ClubManager Clubs => ServiceLocator.ClubManager;

    protected static ClubChatManager Chat => ServiceLocator.ClubChatManager;

    public override void SetData(BaseScrollData data)
    {
        if (data is not ClubNewsData news)
            return;
        (row, id, Name) = (news, news.id, news.sender.Username);
        text.Text = news.key.GetLocalization(RuzuraDeze.FormatUserName(news.sender.Username).EscapeMarkup());
        profileFiller.Show(news.sender);
    }

    public void ToProfileNavigation() => UserViewCell.OpenProfile(row!.sender);

    /// <summary>A sentence of two lines, and what to do about it.</summary>
    protected static Element Cell<T>(Func<T, Element> buttons, float room) where T : ClubNewsViewCell, new() =>
        Driven<T>(cell => UserViewCell.PersonRow(
            cell.ToProfileNavigation, portrait => cell.profileFiller = portrait, null,
            Text("", 30, align: CapitalLeft, wrap: true).Fill(136, 10, room, 12).Out<TextLabel>(label => cell.text = label),
            buttons(cell))).Layout(height: UserViewCell.RowHeight);

    protected static Element Accept(Action pressed) =>
        RoundButton("teal", "glyphs/check", pressed, 84).AsSwitch().Named("accept").At(new Vector2(1, 0.5f), -160, -4);

    protected static Element Decline(Action pressed) =>
        RoundButton("cream", "glyphs/close", pressed, 84).AsSwitch().Named("decline").At(new Vector2(1, 0.5f), -62, -4);
}

public sealed class NotificationAdvViewCell : ClubNewsViewCell
{
    public static Element Build() => Cell<NotificationAdvViewCell>(static cell => Decline(cell.CloseNotification), room: 130);

    public void CloseNotification() => Chat.RemoveClientNotification(id).Forget();
}

public sealed class NotificationClubRequestJoinViewCell : ClubNewsViewCell
{
    public static Element Build() =>
        Cell<NotificationClubRequestJoinViewCell>(static cell => Area(Accept(cell.AcceptRequest), Decline(cell.DeclineRequest)), room: 230);

    public void AcceptRequest()
    {
        if (MigrationBlocker.IsGeneralBlocked)
            MigrationBlocker.BlockFeature();
        else
            Clubs.AcceptJoinRequest(id, row!.sender.UserId, static _ => TellOfAnswer());
    }

    public void DeclineRequest() => Clubs.DeclineJoinRequest(id, row!.sender.UserId, static _ => TellOfAnswer());

    static void TellOfAnswer()
    {
        ReloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubStatus);
        ReloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubNotification);
    }
}

public sealed class NotificationShareClubViewCell : ClubNewsViewCell
{
    public static Element Build() =>
        Cell<NotificationShareClubViewCell>(static cell => Area(Accept(cell.Accept), Decline(cell.Delete)), room: 230);

    /// <summary>Opens the club, where the player can join it. The recommendation goes only when the club is there.</summary>
    public void Accept()
    {
        var shared = (NotificationShareClubData)row!;
        Clubs.Show(shared.clubName, static error =>
        {
            ExceptionHandler.HandleException(error);
            PlayerToast.Error("RequestError");
        }, () => Chat.RemoveClientNotification(shared.id).Forget());
    }

    public void Delete() => Chat.RemoveClientNotification(id).Forget();
}
