namespace Core.UI;

/// <summary>Supplies the modules that a feature shows in a host.</summary>
public interface IInjectionProvider
{
    IEnumerable<IUIModuleInjection> GetInjections(string context);
}
