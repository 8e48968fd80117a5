using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Home;

/// <summary>Keeps the server's last word on which tables the chooser should centre.</summary>
public sealed class TableCentering : BaseNotificationListener<TableCenteringNotification>
{
    TableCenteringNotification? _notification;

    public bool IsEnabled => _notification is not null;

    protected override NotificationCodeId NotificationId => NotificationCodeId.TableCentering;

    public string[]? GetTablesToCenterForMode(GameMode mode) =>
        (mode == GameMode.Coinche ? _notification?.Coinche : _notification?.Zivazo)?.Standard;

    protected override void ProcessNotification(TableCenteringNotification notification) => _notification = notification;
}
