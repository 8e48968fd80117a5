namespace Harbinet.Engine;

/// <summary>
/// The inner margins of a layout group. Several groups may share one; after changing it in place, mark their
/// rectangles for a rebuild or assign it again.
/// </summary>
public sealed class Padding
{
    public Padding() { }

    public Padding(int all) : this(all, all, all, all) { }

    public Padding(int left, int right, int top, int bottom) => (Left, Right, Top, Bottom) = (left, right, top, bottom);

    public int Left { get; set; }
    public int Right { get; set; }
    public int Top { get; set; }
    public int Bottom { get; set; }

    public int Horizontal => Left + Right;

    public int Vertical => Top + Bottom;
}
