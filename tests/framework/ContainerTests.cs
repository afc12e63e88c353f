/*
 * Pins down the rules of the dependency container: how a binding is concluded, replaced, refused
 * and removed, and when the objects it gives out are injected. A binding is built as a chain that
 * ends with Conclude and is then asked for by contract and optional id. Many mistakes are reported
 * and answered with null instead of thrown, so the tests that read those reports run inside
 * _game.Run. Service counts its injections, while Left and Right need each other.
 */
using Plovent.IoC;

namespace Tests.Framework;

public class ContainerTests
{
    private readonly TestGame _game = new();
    private readonly Container _container = new();

    [Fact]
    public void A_fresh_container_knows_itself_and_makes_a_concrete_class_anew_each_time()
    {
        Assert.Same(_container, _container.Resolve<IResolver>());
        Assert.Same(_container, _container.Resolve<IBinder>());

        _container.Bind<Service>().Conclude();
        Assert.NotSame(_container.Resolve<Service>(), _container.Resolve<Service>());
    }

    [Fact]
    public void A_singleton_takes_the_place_of_every_binding_of_its_contract() => _game.Run(() =>
    {
        _container.Bind<IService>().To<Service>().Conclude();
        _container.Bind<IService>().To<Service>().ToId("a").AsCached().Conclude();
        _container.Bind<IService>().To<Service>().ToId("b").AsCached().Conclude();

        // Concluding the singleton drops the plain, "a" and "b" bindings, with one message for
        // each. Its own id does not count either: it answers without an id and not under "c".
        _container.Bind<IService>().To<Service>().ToId("c").AsSingleton().Conclude();

        Assert.Equal(3, _game.Reports.Messages.Count(message => message.Contains("will be removed")));
        Assert.Single(_container.ResolveAll<IService>());
        Assert.False(_container.CanResolve<IService>("a") || _container.CanResolve<IService>("c"));
        Assert.Same(_container.Resolve<IService>(), _container.Resolve<IService>());
        Assert.Empty(_game.Reports.Exceptions);
    });

    [Fact]
    public void A_second_binding_is_refused_until_the_first_is_unbound() => _game.Run(() =>
    {
        var (first, second) = (new Service(), new Service());
        _container.Bind<IService>().ToInstance(first).ToId("x").Conclude();
        // The refusal is reported and not thrown, and the first instance stays in place.
        _container.Bind<IService>().ToInstance(second).ToId("x").Conclude();
        Assert.Same(first, _container.Resolve<IService>("x"));
        Assert.Contains("already exists in the <b>Container</b>", Assert.Single(_game.Reports.Exceptions).Message);

        Assert.True(_container.Unbind<IService>("x"));
        Assert.False(_container.Unbind<IService>("x"));
        _container.Bind<IService>().ToInstance(second).ToId("x").Conclude();
        Assert.Same(second, _container.Resolve<IService>("x"));
    });

    [Fact]
    public void What_is_missing_is_reported_and_gives_null() => _game.Run(() =>
    {
        _container.Bind<IService>().To<Service>().ToId("b").Conclude();

        // The answer keeps one place for each id asked for, so a missing one shows up as null
        // between the others. The binding under "b" does not serve a request without an id, which
        // is the third report.
        var all = _container.ResolveAll<IService>(["a", "b", ""]);

        Assert.Equal([false, true, false], all.Select(service => service != null));
        Assert.Null(_container.Resolve<IService>());
        Assert.Equal(["a", "", null], _game.Reports.Exceptions.Cast<BindingException>().Select(report => report.id));
        Assert.Equal("Binding of type <b>IService</b> with id <b>a</b> does not exist in the Container. Default value is returned.", _game.Reports.Exceptions[0].Message);
    });

    [Fact]
    public void Faulty_bindings_are_reported_and_only_a_cache_around_nothing_throws() => _game.Run(() =>
    {
        _container.Bind<IService>().ToInstance("text").ToId("a").ToId("b").Conclude();
        _container.Bind<IService>().Conclude();

        // Counted before the two Resolve calls below, which find no usable binding. AsCached
        // throws at once, without waiting for Conclude, as the interface has no class behind it.
        Assert.Equal(3, _game.Reports.Exceptions.Count);
        Assert.Equal("Contract type <b>IService</b> cannot be assigned from System.Object <b>text</b>", _game.Reports.Exceptions[0].Message);
        Assert.Null(_container.Resolve<IService>("b"));
        Assert.Null(_container.Resolve<IService>());
        Assert.Throws<BindingException>(() => _container.Bind<IService>().AsCached());
    });

    [Fact]
    public void An_object_is_injected_on_every_request_unless_it_is_cached()
    {
        var (plain, cached) = (new Service(), new Service());
        _container.Bind<Service>().ToInstance(plain).ToId("plain").Conclude();
        _container.Bind<Service>().ToInstance(cached).ToId("cached").AsCached().Conclude();
        // An instance binding gives out the same object each time, yet the plain one is injected
        // again at each of the three requests.
        for (var i = 0; i < 3; i++)
            _container.ResolveAll<Service>();
        Assert.Equal((3, 1), (plain.Injections, cached.Injections));
    }

    [Fact]
    public void Services_that_need_one_another_find_each_other()
    {
        _container.Bind<Left>().AsSingleton().Conclude();
        _container.Bind<Right>().AsSingleton().Conclude();
        // Resolving Left injects it, which resolves Right, whose injection asks for Left again.
        // This can end only if the container stores a singleton before injecting it.
        var left = _container.Resolve<Left>();
        Assert.Same(left, left.Other!.Other);
    }

    [Fact]
    public void All_of_a_contract_come_in_table_order_and_a_freed_position_is_used_again()
    {
        foreach (var id in new[] { "a", "b", "c" })
            _container.Bind<IService>().ToInstance(new Service(id)).ToId(id).Conclude();
        _container.Unbind<IService>("a");
        _container.Unbind<IService>("b");
        // Freed places are taken last first: "d" goes to the place of "b" and "e" to that of "a",
        // which gives e, d, c. The final binding is left out because its contract is Service,
        // though the class implements IService.
        _container.Bind<IService>().ToInstance(new Service("d")).ToId("d").Conclude();
        _container.Bind<IService>().ToInstance(new Service("e")).ToId("e").Conclude();
        _container.Bind<Service>().ToInstance(new Service("other contract")).Conclude();

        Assert.Equal(["e", "d", "c"], _container.ResolveAll<IService>().Cast<Service>().Select(service => service.Name));
        Assert.Equal(["c"], _container.ResolveAll<IService>(service => ((Service)service).Name == "c").Cast<Service>().Select(service => service.Name));
    }

    [Fact]
    public void A_second_container_borrows_without_injecting() => _game.Run(() =>
    {
        var (empty, owner) = (new Container(), new Container());
        owner.Bind<IService>().To<Service>().AsSingleton().Conclude();

        // The search gets past the empty container to the owner, whose instance is injected once
        // and not again by the borrower. A contract that no container holds ends in a
        // NullReferenceException.
        Vessick.Presentation.ContainerExtensions.BindFromExistingContainers<IService>(_container, [empty, owner]);

        var borrowed = _container.Resolve<IService>();
        Assert.Same(owner.Resolve<IService>(), borrowed);
        Assert.Same(borrowed, _container.Resolve<IService>());
        Assert.Equal(1, ((Service)borrowed).Injections);
        Assert.Single(_game.Reports.Exceptions);
        Assert.Throws<NullReferenceException>(() => Vessick.Presentation.ContainerExtensions.BindFromExistingContainers<Left>(_container, [empty]));
    });

    private interface IService;

    private sealed class Service(string name) : IService, IInjectable
    {
        public readonly string Name = name;
        public int Injections;

        public Service() : this("") { }

        public void Inject(IResolver resolver) => Injections++;
    }

    private sealed class Left : IInjectable
    {
        public Right? Other;

        public void Inject(IResolver resolver) => Other = resolver.Resolve<Right>();
    }

    private sealed class Right : IInjectable
    {
        public Left? Other;

        public void Inject(IResolver resolver) => Other = resolver.Resolve<Left>();
    }
}
