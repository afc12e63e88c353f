// Namespaces are fixed names and do not follow the folders. The common ones are open in all of framework, rules and game: each floor
// adds its own to those below it.
global using Harrowdell.PlayerPrefs;
global using Marrowby.Addressables;
global using Marrowby.Assets;
global using Marrowby.Common;
global using Marrowby.Common.Experimental;
global using Marrowby.Framework.Experimental;
global using Marrowby.Implementation.Experimental;
global using Marrowby.Systems;
global using Plovent.Framework;
global using Plovent.Implementation;
global using Plovent.IoC;
global using Plovent.Logging;
global using Plovent.Tools;
global using Vessick.Analytics;
global using Vessick.Common;
global using Vessick.Common.PlayerPrefKeys;
global using Vessick.DataManagement;
global using Vessick.DependencyInjection;
global using Vessick.Presentation;
global using Vessick.Serialization;
global using Vessick.Simulation;
