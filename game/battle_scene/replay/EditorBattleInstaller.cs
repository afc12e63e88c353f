namespace Vessick.Presentation;

/// <summary>For scenes that put a battle's container together by hand.</summary>
public sealed class EditorBattleInstaller : HolmInstaller
{
    public Action<IContainer>? InstallAction { get; set; }
    public Action<IContainer>? UninstallAction { get; set; }

    public override void Install(IContainer container) => InstallAction?.Invoke(container);

    public override void Uninstall(IContainer container) => UninstallAction?.Invoke(container);
}
