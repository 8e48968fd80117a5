namespace Harbinet.Restaurant;

public sealed class ServerData_Gift
{
    public string id = "";
    public int qty;
}
