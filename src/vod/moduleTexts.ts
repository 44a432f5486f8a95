/**
 * Holds the Spanish wording that differs between the film and series sections, and helpers that
 * count titles and episodes. Both sections have the same keys, so code can pick one by kind and
 * read it alike. `countOf` takes the singular at exactly 1, so zero reads "0 series".
 */
const countOf = (count: number, one: string, many: string) => `${count} ${count === 1 ? one : many}`

/** Where the sections of films and of series say different things. */
export const moduleTexts = {
  movie: {
    placeholder: 'Películas',
    search: 'Buscar película',
    all: 'Todas las películas',
    empty: 'No hay peliculas disponibles en el catalogo.',
    heroTexts: {
      previous: 'Película anterior',
      next: 'Película siguiente',
      // The position is printed as given, so a caller that counts from zero has to add one.
      goTo: (position: number) => `Ir a película ${position}`,
    },
    countInGenre: (count: number) => `${count} títulos`,
    gridSubtitle: '',
  },
  series: {
    placeholder: 'Series',
    search: 'Buscar serie',
    all: 'Todas las series',
    empty: 'No hay series en el catálogo todavía.',
    heroTexts: {
      previous: 'Serie anterior',
      next: 'Serie siguiente',
      goTo: (position: number) => `Ir a serie ${position}`,
    },
    countInGenre: (count: number) => countOf(count, 'serie', 'series'),
    gridSubtitle: 'Series · toca una para ver temporadas y capítulos',
  },
}

export const countTitles = (count: number) => countOf(count, 'título', 'títulos')
export const countEpisodes = (count: number) => countOf(count, 'episodio', 'episodios')
