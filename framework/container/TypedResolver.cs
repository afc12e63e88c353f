/*
 * Narrows the container to one family of things, so that code looking up actions, entities or
 * static data cannot name a foreign contract in the generic calls. The base class keeps the
 * resolver that Inject gives it and forwards each lookup there, without a table or cache of its
 * own. Inject must therefore come before any lookup. The closing classes differ only in their
 * family, which gives each an interface to be bound and asked for by.
 */
namespace Plovent.Framework
{
    /// <summary>The container as seen by those who look up one family of things only.</summary>
    public interface ITypedResolver<T> : IInjectable
    {
        /// <summary>
        /// The family constraint does not reach this form: a type from outside T is looked up like
        /// any other.
        /// </summary>
        bool CanResolve(Type type, string? id);
        bool CanResolve<TContract>(string? id) where TContract : T;
        TContract Resolve<TContract>() where TContract : T;
        TContract Resolve<TContract>(string? id) where TContract : T;
        TContract[] ResolveAll<TContract>() where TContract : T;
        TContract[] ResolveAll<TContract>(string[] ids) where TContract : T;
        TContract[] ResolveAll<TContract>(Func<TContract, bool> predicate) where TContract : T;
    }

    /// <summary>Finds the shared instance of each action.</summary>
    public interface IActionResolver : ITypedResolver<IAction>;

    /// <summary>Finds loaded entities by instance id.</summary>
    public interface IEntityResolver : ITypedResolver<IEntity>;

    /// <summary>Finds loaded static data by id.</summary>
    public interface IDataResolver : ITypedResolver<IStaticData>;
}

namespace Plovent.Implementation
{
    public abstract class TypedResolver<T> : ITypedResolver<T>
    {
        /// <summary>
        /// Null until Inject has run; a lookup before that fails with a null reference.
        /// </summary>
        private IResolver _resolver = null!;

        public virtual void Inject(IResolver resolver) => _resolver = resolver;

        public virtual bool CanResolve(Type type) => _resolver.CanResolve(type);

        public virtual bool CanResolve(Type type, string? id) => _resolver.CanResolve(type, id);

        public virtual bool CanResolve<TContract>() where TContract : T => _resolver.CanResolve<TContract>();

        public virtual bool CanResolve<TContract>(string? id) where TContract : T => _resolver.CanResolve<TContract>(id);

        /// <summary>
        /// Finds the unnamed binding. Data that DataLoaderService bound under an id needs the
        /// overload with that id.
        /// </summary>
        public virtual TContract Resolve<TContract>() where TContract : T => _resolver.Resolve<TContract>();

        public virtual TContract Resolve<TContract>(string? id) where TContract : T => _resolver.Resolve<TContract>(id);

        public virtual TContract[] ResolveAll<TContract>() where TContract : T => _resolver.ResolveAll<TContract>();

        /// <summary>
        /// With only "a" bound, the ids "a" and "b" give two elements, the second null for a class
        /// or interface.
        /// </summary>
        public virtual TContract[] ResolveAll<TContract>(string[] ids) where TContract : T => _resolver.ResolveAll<TContract>(ids);

        public virtual TContract[] ResolveAll<TContract>(Func<TContract, bool> predicate) where TContract : T => _resolver.ResolveAll(predicate);
    }

    public class ActionResolver : TypedResolver<IAction>, IActionResolver;

    public class EntityResolver : TypedResolver<IEntity>, IEntityResolver;

    public class DataResolver : TypedResolver<IStaticData>, IDataResolver;
}
