namespace Harbinet.Restaurant;

public sealed class ServerData_SizeQty
{
    public int size;
    public int qty;

    public int Size => size;
    public int Qty => qty;
}
