namespace Vessick.Presentation;

/// <summary>A piece of advice for who has lost.</summary>
public class BattleTipData : DataAsset
{
    public string Identifier { get; init; } = "";
    public Sprite? Image { get; init; }
    public string MessageTerm { get; init; } = "";
}

/// <summary>Shows one piece of advice.</summary>
public class BattleTipView : Component
{
    [Stored] public Image image = null!;
    [Stored] public Localize messageLabel = null!;

    /// <summary>None where the advice leads nowhere. The view does nothing about a press: who lists the advice answers it.</summary>
    [Stored] public BaseButton? tryButton;

    public void Configure(BattleTipData tip) => (image.Sprite, messageLabel.Term) = (tip.Image, tip.MessageTerm);
}

/// <summary>Lists all advice, unless the battle was won.</summary>
public class BattleTipsContainer : Component
{
    [Stored] public Template battleTipViewTemplate = null!;
    [Stored] public SceneObject content = null!;
    [Stored] public BattleTipData[] battleTipData = [];

    public void Configure(BattleResult result)
    {
        ClearBattleTips();
        Object.Active = result.Status != BattleCompletionStatus.Win;
        if (!Object.Active)
            return;
        foreach (var tip in battleTipData)
            battleTipViewTemplate.Instantiate<BattleTipView>(content).Configure(tip);
    }

    public void ClearBattleTips()
    {
        while (content.Children is [.., var last])
            last.Destroy();
    }
}
