using Plovent.Framework;
using Plovent.IoC;

namespace Marrowby.Framework.Experimental;

/// <summary>A service that keeps a saved record of its own, loaded once per start before any content.</summary>
public interface ICustomSaveDataService : IService
{
    void LoadCustomSavedData(IResolver resolver);
}
