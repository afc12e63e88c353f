using Plovent.Framework;
using Plovent.IoC;
using Plovent.Logging;

namespace Plovent.Implementation;

/// <summary>Decides when changed records are written, and names those that belong to one content.</summary>
public class SerializationService : IInjectable
{
    private IUserSavedData _userSavedData = null!;

    public virtual void Inject(IResolver resolver) => _userSavedData = resolver.Resolve<IUserSavedData>();

    public virtual string GenerateContentSpecificSavedId(string id)
    {
        if (_userSavedData.contentInstanceId != null)
            return $"{_userSavedData.contentInstanceId}_{id}";
        PloventLog.LogException(new NullReferenceException("Cannot GenerateContentSpecificSavedId as the current contentInstanceId is null."));
        return "";
    }
}
