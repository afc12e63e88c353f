using System.Numerics;
using Marrowby.UI;
using Plovent.Framework;
using Vessick.Presentation;

namespace Tests.Screens.Main;

/// <summary>The Lamp Works alone, told by hand what happens.</summary>
public sealed class RoomFightTests : IDisposable
{
    private const double Frame = 0.01;

    private readonly GameHost _host = new(new ManualClock());
    private readonly HashSet<string> _obtained = ["mara_quill"];
    private readonly List<string> _complaints = [];
    private GeneratorSimulator _room = null!;

    private CollectionAttackSequence ByHand => _room.automationTransition.collectionAttackSequence!;
    private AutomationAttackSequence Automated => _room.automationTransition.automationAttackSequence!;
    private GarvanCombatCharacter Mara => Hand(0);
    private GarvanCombatCharacter Wicklet => Hand(1);
    private BossCombatCharacter Boss => ByHand.bossAnchor.Boss;
    private List<GruntCombatCharacter> Grunts => _room.Object.FindAllBelow<GruntCombatCharacter>();

    public void Dispose()
    {
        _host.Dispose();
        Assert.Empty(_complaints);
    }

    [Fact]
    public void After_a_purchase_everybody_beams_in_and_the_fight_starts_when_they_have_landed()
    {
        Load(level: 0);
        Assert.Empty(_room.Object.FindAllBelow<ICombatCharacter>());
        Tell(_room.OnPurchase);
        Skeleton[] figures = [Mara.animator, Assert.Single(Grunts).animator, Boss.animator];
        Assert.All(figures, figure => Assert.True(_room.Object.WorldToLocal(figure.Object.Position).Y > 142));

        Assert.Empty(Watch(2.22, figures));
        Assert.All(figures, figure => Assert.Equal(Vector2.Zero, figure.Object.LocalPosition));
        Assert.Contains("attack", Watch(0.06, figures));
    }

    [Fact]
    public void A_collect_sends_the_hands_at_the_boss_one_after_the_other_and_only_once()
    {
        _obtained.Add("wicklet");
        Load();
        var strikes = 0;
        Mara.animator.EventPassed += name => strikes += name == "Complete" ? 1 : 0;
        Tell(_room.OnCollect);
        Wait(0.21);
        Assert.Equal((true, false), (IsAtBoss(0), Wicklet.Object.LocalPosition != Vector2.Zero));
        Wait(0.25);
        Assert.True(IsAtBoss(1));

        var special = Mara.animator.Current();
        Tell(_room.OnCollect);
        Tell(_room.Get<WorkerAreaGroup>()!.Cheer);
        Wait(0.3);
        Assert.Same(special, Mara.animator.Current());
        Assert.Contains("hit", Watch(2.7, Boss.animator));
        Assert.InRange(strikes, 1, 2);
        AssertAtHomeAndFighting(Mara, Wicklet);

        bool IsAtBoss(int row) => Vector2.Distance(Hand(row).Object.Position, ByHand.specialAttackTargets[row].Position) < 0.001f;
    }

    [Fact]
    public void A_second_hand_brings_its_grunt_even_when_it_is_won_while_the_room_is_switched_off()
    {
        Load();
        Assert.Single(Grunts);
        _obtained.Add("wicklet");
        WhileOff(() => _room.OnWorkerPurchased("wicklet"));
        Assert.Equal(2, Grunts.Count);
        AssertAtHomeAndFighting(Mara, Wicklet);
    }

    [Fact]
    public void A_boss_without_hands_stands_alone_and_attacks_nobody()
    {
        _obtained.Clear();
        Load(level: 0);
        Tell(_room.OnPurchase);
        (Boss.victoryChance, Boss.specialAttackChance) = (0, 1);
        Tell(_room.OnCollect);
        Assert.Empty(Watch(6, Boss.animator));
        Assert.Same(Boss, Assert.Single(_room.Object.FindAllBelow<ICombatCharacter>()));
    }

    [Fact]
    public void Automation_blows_the_grunts_away_and_the_old_fight_never_comes_back()
    {
        Load(level: 0);
        Tell(_room.OnPurchase);
        Tell(_room.OnCollect);
        Wait(0.1);
        Tell(_room.OnAutomate);
        var grunt = Assert.Single(Grunts).animator;
        var material = grunt.Material!;
        Assert.NotSame(material, Boss.animator.Material);

        Assert.Equal(["defeat"], Watch(0.98, grunt));
        Assert.False(material.HasEffect);
        Wait(1.03);
        Assert.Equal(Color.White, material.GetColor("_Black"));
        Assert.Equal(["defeat"], Watch(0.53, grunt));
        Assert.Equal((0, 1), (material.GetColor("_Color").A, _room.automationTransition.explosionEffects[0].particleSystems[0].Count));
        Wait(0.22);
        Assert.False(Automated.sequenceTransform.Active);
        Wait(0.06);
        WhileOff(() => { });
        Assert.Equal((false, false, true), (ByHand.IsDue, ByHand.sequenceTransform.Active, Automated.sequenceTransform.Active));
        AssertAtHomeAndFighting(Mara);

        Tell(_room.Cleanup);
        Assert.Null(grunt.Material);
    }

    [Theory]
    [InlineData("beam", 0.5)]
    [InlineData("lunge", 0.1)]
    [InlineData("lunge", 0.6)]
    [InlineData("change-over", 1.5)]
    public void A_room_that_is_switched_off_in_the_middle_of_something_fights_on_afterwards(string what, double after)
    {
        Load(level: what == "beam" ? 0 : 1);
        Tell(what switch { "beam" => _room.OnPurchase, "lunge" => _room.OnCollect, _ => _room.OnAutomate });
        Wait(after);
        WhileOff(() => Wait(4));
        AssertAtHomeAndFighting(Mara);
    }

    [Fact]
    public void In_a_room_that_pays_twice_a_second_every_hand_keeps_striking_from_its_place()
    {
        _obtained.Add("wicklet");
        Load(automated: true);
        Assert.Empty(Grunts);
        var strikes = 0;
        Wicklet.animator.EventPassed += name => strikes += name == "Complete" ? 1 : 0;
        for (var payout = 0; payout < 1200; payout++)
        {
            Tell(_room.OnCollectAutomated);
            if (payout % 7 == 0)
                Tell(_room.Get<WorkerAreaGroup>()!.Cheer);
            Wait(0.5, frame: 0.1);
        }
        Assert.InRange(strikes, 295, 400);
        Wait(2);
        AssertAtHomeAndFighting(Mara, Wicklet);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_boss_throws_at_every_hand_with_one_flash_and_a_collect_ends_the_flight(bool isCollected)
    {
        _obtained.Add("wicklet");
        Load();
        Tell(ByHand.StopSequence);
        Tell(() => Boss.PlaySpecialAttackAnimation(ranged: true));
        Wait(0.5);
        var throws = Boss.rangedEffects;
        Assert.Equal([(1, 1), (0, 1)], throws.Select(effect => (effect.flashEffect.Count, effect.projectileEffect.Count)));
        Assert.True(throws[0].effectTransform.WorldScale.X < 0);

        if (isCollected)
            Tell(_room.OnCollect);
        Wait(0.5);
        Assert.All(throws, effect => Assert.Equal((0, isCollected ? 0 : 1), (effect.projectileEffect.Count, effect.impactEffect.Count)));
        if (!isCollected)
            Assert.True(Vector2.Distance(Wicklet.Object.LocalToWorld(throws[1].aimOffset), throws[1].impactEffect.Object.Position) < 0.001f);
    }

    private GarvanCombatCharacter Hand(int place) => ByHand.garvanParentAnchors[place].Children[0].Get<GarvanCombatCharacter>()!;

    private void Load(int level = 1, bool automated = false)
    {
        _host.Logged += entry => _complaints.AddRange(entry.Level >= LogLevel.Warning ? [entry.ToString()] : []);
        Tell(() =>
        {
            EngineRandom.Seed(1);
            var block = _host.Scenes.Active.Add("Block");
            block.Add<Canvas>().Space = CanvasSpace.World;
            block.Add<GeneratorAudioComponent>();
            string[] hands = ["mara_quill", "wicklet"];
            _room = Template.Named("rooms/lamp_works")!.Instantiate<GeneratorSimulator>(block);
            _room.Workers.ApplySourceAssets([.. hands.Select(id => Template.Named("hands/" + id)!.Root.Get<WorkerRepresentation>())]);
            _room.Initialize(level, automated, GeneratorAlignment.Left, [.. hands.Select(Card)]);
        });
        Wait(Frame);

        IUpgradeableCurrency Card(string id) => Answering.With<IUpgradeableCurrency>(question => question switch
        {
            "get_obtained" => _obtained.Contains(id),
            "get_currencySavedData" => Answering.With<ICurrencySavedData>(_ => id),
            _ => id,
        });
    }

    private void AssertAtHomeAndFighting(params GarvanCombatCharacter[] hands)
    {
        foreach (var hand in hands)
        {
            Assert.Equal((Vector2.Zero, Vector2.Zero), (hand.Object.LocalPosition, hand.animator.Object.LocalPosition));
            Assert.Equal(["attack", "block"], Watch(40, 0.1, [hand.animator]));
        }
    }

    private void WhileOff(Action meanwhile) => Tell(() =>
    {
        _room.Object.Active = false;
        meanwhile();
        _room.Object.Active = true;
    });

    /// <summary>What the figures play in that time, apart from their idle.</summary>
    private string[] Watch(double seconds, params Skeleton[] figures) => Watch(seconds, Frame, figures);

    private string[] Watch(double seconds, double frame, Skeleton[] figures)
    {
        var seen = new HashSet<string>();
        for (var i = 0; i < Math.Round(seconds / frame); i++)
        {
            _host.Step(frame);
            seen.UnionWith(figures.Select(figure => figure.Current()!.Animation));
        }
        return [.. seen.Except(["idle"]).Order(StringComparer.Ordinal)];
    }

    private void Wait(double seconds, double frame = Frame) => Watch(seconds, frame, []);

    private void Tell(Action news) => _host.Run(news);
}
