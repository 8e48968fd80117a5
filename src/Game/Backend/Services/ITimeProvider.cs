namespace Zivazo;

public interface ITimeProvider
{
    DateTime GetUtcNow();
}
