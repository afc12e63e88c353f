namespace Vessick.Common;

/// <summary>Hands out the one implementation of something that may change while the game runs.</summary>
public interface IFactory<out T> : IService
{
    T Instance { get; }
}
